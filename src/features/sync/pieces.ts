// For the start screen.
export { default as ReadinessNotice } from './ReadinessNotice.vue'
// For screens that work with the device's data also while connected.
export { default as DataAge } from './DataAge.vue'
// For screens whose own requests wait.
export { sendRequests } from './sendRequests'
