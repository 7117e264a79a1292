import { readNumber, type Figure } from '@/core/money'
import type { Column } from '@/ui/lists/column'
import type { DashboardFigures, DashboardRecord } from './contract'
import type { PeriodName, Tile } from './tiles'

type Line = DashboardFigures & { LOB_Name: string }

const AMOUNT_NAMES: Record<string, string> = {
  Tar: 'Target',
  Act: 'Actual',
  LY: 'Last Year',
  OS: 'Outstanding',
  OD: 'Overdue',
}

function appendPct(figure: Figure | null | undefined) {
  const text = String(figure ?? '')
  return !text || text.includes('%') ? text : `${text}%`
}

/** A tile's figures by line of business; nothing when the record lacks its period. */
export function getDashboardInnerModel(tile: Tile, record: DashboardRecord) {
  const periodName = tile.name.slice(0, 3) as PeriodName
  const { Main, Lines } = record[periodName] ?? {}
  if (!Main) return

  const rows: Line[] = Lines?.length ? Lines : [{ ...Main, LOB_Name: 'All lines' }]
  const amounts = Object.entries(tile.amounts).map(([label, key]) => ({
    key,
    name: AMOUNT_NAMES[label] ?? label,
  }))
  const line: Column<Line> = { key: 'LOB_Name', title: 'Line', total: 'TOTAL' }
  const amountColumns = amounts.map(({ key, name }) => ({
    key,
    title: name,
    isFigure: true,
    total: String(Main[key] ?? ''),
  }))
  // A percentage without a caption is one of the tile's first amount.
  const shareColumns = tile.percentages.map(
    ({ member, columnTitle, caption = `of ${amounts[0]?.name}` }) => ({
      key: member,
      title: columnTitle ?? `% ${caption}`,
      isFigure: true,
      text: (row: Line) => appendPct(row[member]),
      total: appendPct(Main[member]),
    }),
  )
  // A phone has no room for five figures in a row.
  const tables: Record<string, Column<Line>[]> =
    shareColumns.length > 1
      ? { 'By Line of Business': [line, ...amountColumns], Achievement: [line, ...shareColumns] }
      : { 'By Line of Business': [line, ...amountColumns, ...shareColumns] }
  const data = amounts.map(({ key, name }) => ({
    legendText: name,
    dataPoints: rows.map((row) => ({ label: row.LOB_Name, y: readNumber(row[key]) })),
  }))
  const caption = `${periodName} (${tile.isCount ? 'Number of Customers' : record.ValueLabel})`
  return { caption, rows, tables, chart: { data } }
}
