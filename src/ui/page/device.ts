import { reactive, readonly } from 'vue'

const QUERIES = {
  /** There is no room for the menu beside the screen. */
  isPhone: matchMedia('(max-width: 899px)'),
  /** Narrower than any phone whose text has its usual size: the user has enlarged it. */
  hasLargeText: matchMedia('(width < 360px)'),
  /** By fingers. Its keyboard then is on the screen. */
  isTouched: matchMedia('(pointer: coarse)'),
}

const facts = reactive({ isPhone: false, hasLargeText: false, isTouched: false })
for (const [fact, query] of Object.entries(QUERIES) as [keyof typeof QUERIES, MediaQueryList][]) {
  const note = () => (facts[fact] = query.matches)
  query.addEventListener('change', note)
  note()
}

export const device = readonly(facts)
