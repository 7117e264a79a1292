// For the start screen.
export { default as ReadinessNotice } from './ReadinessNotice.vue'
// For screens whose own requests wait.
export { sendRequests } from './sendRequests'
