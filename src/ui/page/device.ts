import { reactive, readonly } from 'vue'

const narrow = matchMedia('(max-width: 899px)')
const facts = reactive({ isPhone: narrow.matches })
narrow.addEventListener('change', () => (facts.isPhone = narrow.matches))

/** `isPhone`: there is no room for the menu beside the screen. */
export const device = readonly(facts)
