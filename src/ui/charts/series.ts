export interface DataPoint {
  label?: string
  y: number
  /** Where the series is none, but each bar a figure of its own. */
  color?: string
}

export interface Series {
  /** Names the series in the legend; one without it stays out of the legend. */
  legendText?: string
  color?: string
  dataPoints: DataPoint[]
}

/** What `LineBarChart` draws. The first point of a series stands at the top. */
export interface ChartDescription {
  title?: { text: string }
  data: Series[]
  /** How a bar's figure is written. Unless given, with the decimals that it has. */
  format?: (figure: number) => string
}

/** By position. The series may differ in length, and some may carry no labels. */
export function labelsOf({ data }: ChartDescription): string[] {
  const length = Math.max(0, ...data.map(({ dataPoints }) => dataPoints.length))
  return Array.from(
    { length },
    (_, i) => data.find(({ dataPoints }) => dataPoints[i]?.label)?.dataPoints[i]?.label ?? '',
  )
}
