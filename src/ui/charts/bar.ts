export interface Bar {
  /** Printed with the bar. */
  title: string
  value: number
  /** "blue", "yellow", "pink", or "#" and six digits. */
  barColor: string
}
