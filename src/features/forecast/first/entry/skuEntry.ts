// What the entry screen shows of a SKU, whose record is in the unit that was chosen.
import { formatNumber, formatWholeRupees, type Figure } from '@/core/money'
import type { Colour } from '@/ui/colours/colour'
import type { Unit } from '../../contract'
import { withDecimals } from '../../entry/entries'
import type { EntryFigure } from '../../entry/entryFigures'
import { isEmpty } from '../../figures'
import type { SkuDetail } from '../contract'
import {
  FIXED_EDGES,
  getAOPBPercentage,
  getAOPBPercentageYTD,
  getSalesPercentage,
  getValueOnNrv,
} from '../figures'

/** A SKU needs both a quantity and an outlook, or neither. */
export function incompletenessOf({ Material_Info: { Forecast_Qty, Sales_Outlook } }: SkuDetail) {
  if (isEmpty(Forecast_Qty) === isEmpty(Sales_Outlook)) return undefined
  return isEmpty(Forecast_Qty) ? 'Enter Forecast Qty.' : 'Select Sales Outlook.'
}

/** As a text, so that two of them can be compared. */
export const enteredIn = ({ Material_Info: { Forecast_Qty, Sales_Outlook } }: SkuDetail) =>
  `${Forecast_Qty ?? ''} ${Sales_Outlook ?? ''}`

/** The record keeps the decimals that this hides, until another quantity is typed. */
export const quantityText = ({ Material_Info: { Forecast_Qty } }: SkuDetail) =>
  isEmpty(Forecast_Qty) ? '' : String(Number(withDecimals(Forecast_Qty, 2)))

export function valueChange(
  { Material_Info: info, Current_Month, Price }: SkuDetail,
  text: string,
  unit: Unit,
) {
  info.Forecast_Qty = text
  info.Value_on_NRV = getValueOnNrv(Price, text, info.Conversion_Factor, unit)
  Current_Month.Target_AOPB_Achievement_Percent = getAOPBPercentage(text, Current_Month.AOPB_QTY)
}

const quantity = (label: string, figure: Figure | undefined): EntryFigure => ({
  label,
  text: formatNumber(figure),
})

const percentage = (
  label: string,
  figure: Figure,
  colourOf: (figure: number) => Colour,
  sign = '',
): EntryFigure =>
  isEmpty(figure)
    ? { label, text: '–' }
    : { label, text: `${sign}${figure}%`, colour: colourOf(Number(figure)) }

export function monthFigures(
  { Material_Info: info, Current_Month, Current_Month_Prev_Year, Price }: SkuDetail,
  unit: Unit,
) {
  const value = isEmpty(Price) ? '' : getValueOnNrv(Price, info.Forecast_Qty, info.Conversion_Factor, unit)
  const growth = getSalesPercentage(info.Forecast_Qty, Current_Month_Prev_Year.Sales_Qty)
  return [
    quantity('AOPB Qty', Current_Month.AOPB_QTY),
    quantity('LY Sales Qty', Current_Month_Prev_Year.Sales_Qty),
    { label: 'Value On NRV', text: formatWholeRupees(value) },
    percentage('FC vs AOPB', getAOPBPercentage(info.Forecast_Qty, Current_Month.AOPB_QTY), FIXED_EDGES.aopb),
    percentage('FC vs LY Sales', growth, FIXED_EDGES.sales, Number(growth) < 0 ? '▼ ' : '▲ '),
  ]
}

export function figuresSoFar({ YTD, Previous_Month }: SkuDetail) {
  const achieved = isEmpty(YTD.Sales_Qty) ? '' : getAOPBPercentageYTD(YTD.Sales_Qty, YTD.AOPB_Qty)
  const previous = Previous_Month.Month ?? 'Last Month'
  return [
    quantity('YTD AOPB', YTD.AOPB_Qty),
    quantity('YTD Sales', YTD.Sales_Qty),
    percentage('Sales vs AOPB', achieved, FIXED_EDGES.aopb),
    quantity(`${previous} AOPB`, Previous_Month.AOPB_Qty),
    quantity(`${previous} Sales`, Previous_Month.Sales_Qty),
  ]
}
