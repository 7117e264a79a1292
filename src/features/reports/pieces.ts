export { areaText, periodText } from './scope'
export { useReport } from './useReport'
