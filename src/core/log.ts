export const Log = {
  d: (value: unknown) => console.debug(value),
  e: (value: unknown) => console.error(value),
}
