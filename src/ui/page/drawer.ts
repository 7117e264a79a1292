import { shallowRef } from 'vue'

/** On a phone the side menu slides over the screen. */
export const isMenuOpen = shallowRef(false)
