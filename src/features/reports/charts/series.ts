import { toNumber, type Figure } from '@/core/money'
import type { ChartDescription } from '@/ui/charts/series'
import type { LabelledValue } from '../contract'

/** A series for each list of a reply, under its name in the legend. A colour says what it is, as in the theme. */
export const chartOf = (
  title: string,
  lists: Record<string, [list: LabelledValue[], color?: string]>,
): ChartDescription => ({
  title: { text: title },
  data: Object.entries(lists).map(([legendText, [list, color]]) => ({
    legendText,
    color,
    dataPoints: list.map(({ Label, Value }) => ({ label: Label, y: toNumber(Value) })),
  })),
})

/** One series, with a bar for each figure under its caption. One that isn't sent has none. */
export const chartOfValues = (
  title: string,
  figures: Record<string, [figure: Figure | null | undefined, color: string]>,
): ChartDescription => ({
  title: { text: title },
  data: [
    {
      dataPoints: Object.entries(figures).flatMap(([label, [figure, color]]) =>
        figure == null ? [] : [{ label, y: toNumber(figure), color }],
      ),
    },
  ],
})
