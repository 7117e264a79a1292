import { toNumber, type Figure } from '@/core/money'
import type { ChartDescription, DataPoint } from '@/ui/charts/series'
import type { LabelledValue } from '../contract'

/** A series for each list of a reply, under its name in the legend. */
export const chartOf = (title: string, lists: Record<string, LabelledValue[]>): ChartDescription => ({
  title: { text: title },
  data: Object.entries(lists).map(([legendText, list]) => ({ legendText, dataPoints: getobject(list) })),
})

/** One series, with a bar for each figure under its caption. One that isn't sent has none. */
export const chartOfValues = (
  title: string,
  figures: Record<string, Figure | null | undefined>,
): ChartDescription => ({
  title: { text: title },
  data: [
    {
      dataPoints: Object.entries(figures).flatMap(([label, figure]) =>
        figure == null ? [] : [{ label, y: toNumber(figure) }],
      ),
    },
  ],
})

const getobject = (list: LabelledValue[]): DataPoint[] =>
  list.map(({ Label, Value }) => ({ label: Label, y: toNumber(Value) }))
