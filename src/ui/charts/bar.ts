export interface Bar {
  /** Printed with the bar. */
  title: string
  value: number
  barColor: string
}
