export interface DataPoint {
  label?: string
  y: number
}

export interface Series {
  /** Names the series in the legend; one without it stays out of the legend. */
  legendText?: string
  color?: string
  dataPoints: DataPoint[]
}

/** What `LineBarChart` draws. The first point of a series stands at the bottom. */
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

/** A copy with its first points at the top. A short series is filled up first, or its bars would change places. */
export function firstOnTop(chart: ChartDescription): ChartDescription {
  const labels = labelsOf(chart)
  const reversed = ({ dataPoints }: Series) =>
    labels.map((label, i) => ({ label, y: dataPoints[i]?.y ?? NaN })).reverse()
  return { ...chart, data: chart.data.map((series) => ({ ...series, dataPoints: reversed(series) })) }
}
