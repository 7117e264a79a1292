// The figures that stand beside an entry's quantities.
import { toCurrencyFormate, toNumber, type Figure } from '@/core/money'
import type { Colour } from '@/ui/colours/colour'
import type { EntryRecord, PlanMonth } from '../contract'
import { ENTRY_EDGES, getAOPBPercentage, getSalesPercentage, isEmpty, rprMark, valueOnNrv } from '../figures'
import { shortened } from '../grid/columns'
import { forecastOf, shownQuantity, withDecimals, type Entry } from './entries'

export interface EntryFigure {
  label: string
  text: string
  colour?: Colour
}

/** Keeps the decimals that it is given. */
function grouped(number: string) {
  const decimals = number.split('.')[1]?.length ?? 0
  return number ? Number(number).toLocaleString('en-IN', { minimumFractionDigits: decimals }) : '–'
}

const quantity = (label: string, amount: Figure, { caseSize }: Entry): EntryFigure => ({
  label,
  text: grouped(shownQuantity(amount, caseSize)),
})

export function monthFigures(entry: Entry, month: PlanMonth) {
  const { record, ofProduct } = entry
  const forecast = forecastOf(entry, month)
  const [aopb, sales] = [record[`${month}AOPB_Qty`], record[`${month}Sales_Qty`]]
  const percentage = (label: string, figure: number, colourOf: (figure: number) => Colour) => ({
    label,
    text: `${toCurrencyFormate(figure)}%`,
    colour: isEmpty(forecast) ? undefined : colourOf(figure),
  })
  // Only the second month is sure to have its price.
  const isUnpriced = month === 'N' && isEmpty(record.NPrice)
  const product = ofProduct && grouped(withDecimals(toNumber(ofProduct[month]), 2))
  return {
    aopb: quantity('AOPB Qty', aopb, entry),
    sales: quantity('LY Sales Qty', sales, entry),
    value: {
      label: 'Value On NRV',
      text: isUnpriced ? '–' : `₹${shortened(valueOnNrv(record[`${month}Price`], forecast))}`,
    },
    vsAopb: percentage('FC vs AOPB', getAOPBPercentage(forecast, aopb), ENTRY_EDGES.aopb),
    vsSales: percentage('FC vs LY Sales', getSalesPercentage(forecast, sales), ENTRY_EDGES.sales),
    ...(product && { product: { label: 'Product FC, kg / L', text: product } }),
  }
}

export function figuresSoFar(entry: Entry): EntryFigure[] {
  const { record, yearToDate } = entry
  const current = record.CMonth ?? 'This Month'
  return [
    quantity('YTD AOPB', record.YTD_AOPB_Qty, entry),
    quantity('YTD Sales', record.YTD_Sales_Qty, entry),
    { label: 'Sales vs AOPB', text: `${yearToDate}%`, colour: ENTRY_EDGES.aopb(Number(yearToDate)) },
    quantity(`${current} AOPB`, record.CAOPB_Qty, entry),
    quantity(`${current} Sales`, record.CSales_Qty, entry),
  ]
}

/** The months of which the service tells whether it is an RPR item. */
export function rprMonths(record: EntryRecord) {
  const own = ['N', 'NN', 'NNN'] as const
  // The forecast of a reopened or past month has the current month among its own.
  const isAmongOwn = own.some((month) => record[`${month}Month`] === record.CMonth)
  return (isAmongOwn ? own : (['C', ...own] as const)).flatMap((month) => {
    const [name, year] = [record[`${month}Month`], record[`${month}Year`]]
    const [isRpr, colourCode] = [record[`${month}Is_RPR`], record[`${month}RPR_Color_Code`]]
    if (!name || (isRpr ?? colourCode) == null) return []
    // Some services tell only the colour code, which is empty for what is no RPR item.
    const mark = rprMark(isRpr ?? !!colourCode, colourCode)
    return { name: `${name} ${year ?? ''}`, mark: mark ?? { text: 'no RPR item', tone: 'neutral' as const } }
  })
}
