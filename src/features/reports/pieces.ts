export { areaText, periodText } from './scope'
export { useReport } from './useReport'
export { default as ScopeLine } from './ScopeLine.vue'
