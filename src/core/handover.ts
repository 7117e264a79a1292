/**
 * A record that one screen leaves for those that follow. It belongs to the place in the history: a new place goes on
 * with what stands, and one that the user comes back to has its own again, whatever was opened meanwhile. A reload
 * loses it. Only the screen on show may ask for it: what a screen is drawn with, it keeps from its arrival.
 */
export interface Handover<T> {
  readonly value: T | undefined
  set(record: T): void
  clear(): void
  /** Of a record that is done with, as one that was sent, or of all: no place has it any more. */
  forget(record?: T): void
}

type Records = Map<object, unknown>

const recordsAt: (Records | undefined)[] = []
let present: Records = new Map()

/** A browser keeps no more, and what was handed over may be large. */
const PLACES = 50

/** Call it before the screen is opened. What it gives stands for the place. */
export function turnToPlace(position: number, isNew: boolean): object {
  present = isNew ? new Map(present) : (recordsAt[position] ?? new Map())
  recordsAt[position] = present
  delete recordsAt[position - PLACES]
  return present
}

export function handover<T>(): Handover<T> {
  const key = {}
  return {
    get value() {
      return present.get(key) as T | undefined
    },
    set: (record) => void present.set(key, record),
    clear: () => void present.delete(key),
    forget(record) {
      for (const records of recordsAt) if (!record || records?.get(key) === record) records?.delete(key)
    },
  }
}

/** What a screen notes of itself. Only a return to the same place finds it again: a new place begins without. */
export function placeNote<T>() {
  const notes = new WeakMap<Records, T>()
  return {
    get value() {
      return notes.get(present)
    },
    set: (note: T) => void notes.set(present, note),
  }
}

/** What one screen tells another once, also the one before it: whoever takes it is the last to know of it. */
export interface Errand<T> {
  set(message: T): void
  clear(): void
  take(): T | undefined
}

export function errand<T>(): Errand<T> {
  let held: T | undefined
  const clear = () => void (held = undefined)
  return {
    set: (message) => void (held = message),
    clear,
    take() {
      const message = held
      clear()
      return message
    },
  }
}
