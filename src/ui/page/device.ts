import { reactive, readonly, watchEffect } from 'vue'

/** Some phones' browsers enlarge the texts alone, and the page stays as wide as it is. */
function hasEnlargedTexts() {
  const probe = document.createElement('span')
  probe.textContent = 'x'
  probe.style.cssText = 'position: absolute; font: 100px/1 serif'
  document.body.append(probe)
  const { offsetHeight } = probe
  probe.remove()
  return offsetHeight > 120
}

const QUERIES = {
  /** There is no room for the menu beside the screen. */
  isPhone: matchMedia('(max-width: 899px)'),
  /** Narrower than any phone whose text has its usual size: the user has enlarged it. */
  hasLargeText: matchMedia(hasEnlargedTexts() ? 'all' : '(width < 360px)'),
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

watchEffect(() => document.documentElement.classList.toggle('large-text', device.hasLargeText))
