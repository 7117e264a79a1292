/** A record that one screen leaves for the next. It lives until replaced, cleared or taken, or the page is left. */
export interface Handover<T> {
  readonly value: T | undefined
  set(record: T): void
  clear(): void
  /** Reads it once. */
  take(): T | undefined
}

export function handover<T>(): Handover<T> {
  let held: T | undefined
  return {
    get value() {
      return held
    },
    set: (record) => void (held = record),
    clear: () => void (held = undefined),
    take() {
      const record = held
      held = undefined
      return record
    },
  }
}
