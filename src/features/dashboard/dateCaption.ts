/** "  As on Date : 5-Sep-2026" */
export const asOnDate = (date: Date) =>
  `  As on Date : ${date.getDate()}-${date.toLocaleString('en-US', { month: 'short' })}-${date.getFullYear()}`
