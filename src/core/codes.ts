/** For `JSON.parse`. Codes are compared as texts, and a service may write any of them as a number. */
export const numberAsText = (_member: string, value: unknown) =>
  typeof value === 'number' ? String(value) : value
