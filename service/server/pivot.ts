// The pages and the lists of the maps whose axes the user chooses. Both sum the same facts, so they agree.
import { isTotalId, TOTAL_IDS, otherAxis } from '@/ui/heatmap/axes'
import type { Axes, AxesPage, AxesRow, AxisLabel, Drill } from '@/ui/heatmap/axesContract'
import { calendarMonth, matcher, monthTitle, type Coded, type Month, type Titled } from '../company'
import { refuse, type Received } from './handler'

/** Labels stand in the order of their ranks, else of their titles. */
type Label = AxisLabel & { rank?: number }

export interface Pivot<Fact, Figures> {
  facts: readonly Fact[]
  /** By the axis's name in capitals. */
  axes: Record<string, ((fact: Fact) => Label) | undefined>
  sum(facts: readonly Fact[]): Figures
}

export const titledLabel = ({ id, title }: Titled): Label => ({ Id: id, Title: title })

export const codedLabel = ({ code, name }: Coded): Label => ({ Id: code, Title: name })

export const monthLabel = (month: Month): Label => ({
  Id: String(calendarMonth(month)),
  Title: monthTitle(month),
  rank: Number(month.replace('-', '')),
})

function labellerOf<Fact>({ axes }: Pivot<Fact, unknown>, name = '') {
  const labelOf = Object.hasOwn(axes, name.toUpperCase()) && axes[name.toUpperCase()]
  return labelOf || refuse(`There are no figures by ${name}.`)
}

function groupsOf<Fact>(facts: readonly Fact[], labelOf: (fact: Fact) => Label) {
  const groups = new Map<string, { label: Label; facts: Fact[] }>()
  for (const fact of facts) {
    const label = labelOf(fact)
    if (!groups.has(label.Id)) groups.set(label.Id, { label, facts: [] })
    groups.get(label.Id)!.facts.push(fact)
  }
  return [...groups.values()]
    .sort((a, b) => (a.label.rank ?? 0) - (b.label.rank ?? 0) || a.label.Title.localeCompare(b.label.Title))
    .map(({ label: { Id, Title }, facts }) => ({ label: { Id, Title }, facts }))
}

const totalOf = (axis: keyof Axes): AxisLabel => ({ Id: TOTAL_IDS[axis], Title: 'TOTAL' })

/** The totals come first: behind hundreds of labels nobody would find them. */
export function pageOf<Fact, Figures, Cell>(
  pivot: Pivot<Fact, Figures>,
  request: Axes,
  cellOf: (figures: Figures) => Cell,
): AxesPage<Cell> {
  function along(axis: keyof Axes, facts: readonly Fact[]) {
    const groups = groupsOf(facts, labellerOf(pivot, request[axis]))
    return facts.length ? [{ label: totalOf(axis), facts }, ...groups] : []
  }
  const columns = along('X_Axis', pivot.facts)
  return {
    X_Axis: request.X_Axis,
    Y_Axis: request.Y_Axis,
    X_Axis_Labels: columns.map(({ label }) => label),
    Y_Axis_Labels: along('Y_Axis', pivot.facts).map(({ label }) => label),
    Cells: columns.flatMap((column) =>
      along('Y_Axis', column.facts).map((row) => ({
        ...cellOf(pivot.sum(row.facts)),
        X_Axis_Id: column.label.Id,
        Y_Axis_Id: row.label.Id,
      })),
    ),
  }
}

/**
 * The facts are already narrowed to the pressed label. The labels chosen on the other axis say which rows are
 * wanted; those of its own axis change no cell, and so no row.
 */
export function rowsOf<Fact, Figures>(
  pivot: Pivot<Fact, Figures>,
  request: Axes & Received<Drill>,
  isTotal: boolean,
): (Figures & AxesRow)[] {
  const pressedAxis = request.Drill_type === 'X_Axis' ? 'X_Axis' : 'Y_Axis'
  const listed = otherAxis(pressedAxis)
  const pressedOf = labellerOf(pivot, request[pressedAxis])
  const { XArray = 'NA', YArray = 'NA' } = request
  const chosen = (listed === 'X_Axis' ? XArray : YArray)
    .split(',')
    .filter((id) => id !== 'NA' && !isTotalId(id))
  const isChosen = matcher(chosen.join() || 'NA')
  return groupsOf(pivot.facts, labellerOf(pivot, request[listed]))
    .filter(({ label }) => isChosen(label.Id))
    .map(({ label, facts }) => {
      const pressed = isTotal ? totalOf(pressedAxis) : pressedOf(facts[0]!)
      const [x, y] = listed === 'X_Axis' ? [label, pressed] : [pressed, label]
      return {
        ...pivot.sum(facts),
        X_Axis_Id: x.Id,
        X_Axis_Name: x.Title,
        Y_Axis_Id: y.Id,
        Y_Axis_Name: y.Title,
      }
    })
}
