export { useReport } from './useReport'
