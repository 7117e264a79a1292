/**
 * Says that something else may now lie under the finger: anywhere on the page, or, with an `area`, in that the same
 * controls now serve other records or another purpose. `ui/page/slipGuard` listens.
 */
export function noteShift(area: Element | undefined = globalThis.document?.documentElement) {
  area?.dispatchEvent(new Event('shift', { bubbles: true }))
}

/** `v-shifts="rows"`: says so of this element whenever the value is another one. */
export const vShifts = {
  updated: (area: Element, { value, oldValue }: { value: unknown; oldValue: unknown }) =>
    value === oldValue || noteShift(area),
}
