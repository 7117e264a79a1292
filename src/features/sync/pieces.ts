// For the start screen.
export { default as ReadinessNotice } from './ReadinessNotice.vue'
