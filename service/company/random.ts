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

/** The same seed gives the same values. A text seed lets each kind of record have a series of its own. */
export function createRandom(seed: number | string): Random {
  let state = hash(String(seed))

  function next() {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }

  function int(min: number, max: number) {
    return min + Math.floor(next() * (max - min + 1))
  }

  function characters(count: number, first: number, last: number) {
    let text = ''
    while (text.length < count) text += String.fromCharCode(int(first, last))
    return text
  }

  return {
    next,
    int,
    between: (min, max) => min + next() * (max - min),
    chance: (probability) => next() < probability,
    pick: (items) => itemAt(items, int(0, items.length - 1)),
    sample(items, count) {
      const left = [...items]
      return items.slice(0, count).flatMap(() => left.splice(int(0, left.length - 1), 1))
    },
    digits: (count) => characters(count, 48, 57),
    letters: (count) => characters(count, 65, 90),
  }
}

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
