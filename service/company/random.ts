export interface Random {
  /** From 0 up to, but not including, 1. */
  next(): number
  /** Both ends included. */
  int(min: number, max: number): number
  between(min: number, max: number): number
  chance(probability: number): boolean
  pick<T>(items: readonly T[]): T
  /** Up to `count` different items, in random order. */
  sample<T>(items: readonly T[], count: number): T[]
  digits(count: number): string
  letters(count: number): string
}

/** A class and not a handful of closures: a report makes thousands of them. */
class Series implements Random {
  #state: number

  constructor(seed: string) {
    this.#state = hash(seed)
  }

  next() {
    const state = (this.#state = (this.#state + 0x6d2b79f5) | 0)
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }

  int(min: number, max: number) {
    return min + Math.floor(this.next() * (max - min + 1))
  }

  between(min: number, max: number) {
    return min + this.next() * (max - min)
  }

  chance(probability: number) {
    return this.next() < probability
  }

  pick<T>(items: readonly T[]) {
    return itemAt(items, this.int(0, items.length - 1))
  }

  sample<T>(items: readonly T[], count: number) {
    const left = [...items]
    return items.slice(0, count).flatMap(() => left.splice(this.int(0, left.length - 1), 1))
  }

  digits(count: number) {
    return this.#characters(count, 48, 57)
  }

  letters(count: number) {
    return this.#characters(count, 65, 90)
  }

  #characters(count: number, first: number, last: number) {
    let text = ''
    while (text.length < count) text += String.fromCharCode(this.int(first, last))
    return text
  }
}

/** The same seed gives the same values. A text seed lets each kind of record have a series of its own. */
export const createRandom = (seed: number | string): Random => new Series(String(seed))

/** Counts round and round the list, so any index will do. */
export function itemAt<T>(items: readonly T[], index: number): T {
  const item = items[index % items.length]
  if (item === undefined) throw new Error('There is nothing to choose from')
  return item
}

function hash(text: string) {
  let value = 0x811c9dc5
  for (let i = 0; i < text.length; i++) value = Math.imul(value ^ text.charCodeAt(i), 0x01000193)
  return value
}
