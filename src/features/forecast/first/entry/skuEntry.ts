// What the entry screen shows and sends of a SKU, whose record is in the unit that was chosen.
import { formatNumber, formatWholeRupees, toNumber, type Figure } from '@/core/money'
import type { Colour } from '@/ui/colours/colour'
import type { Unit } from '../../contract'
import { withDecimals } from '../../entry/entries'
import type { EntryFigure } from '../../entry/entryFigures'
import { isEmpty } from '../../figures'
import type { SkuDetail } from '../contract'
import { lineOf, type EntryLine } from '../entrySheet'
import {
  FIXED_EDGES,
  getAOPBPercentage,
  getAOPBPercentageYTD,
  getSalesPercentage,
  getValueOnNrv,
} from '../figures'

/** A SKU as it was read, and beside that what is entered for it. */
export interface EnteredSku extends SkuDetail, EntryLine {}

export const enteredSku = (sku: SkuDetail, unit: Unit): EnteredSku => ({
  ...sku,
  ...lineOf(sku.Material_Info, unit),
})

/** A SKU needs both a quantity and an outlook, or neither. */
export function incompletenessOf({ Forecast_Qty, Sales_Outlook }: EnteredSku) {
  if (isEmpty(Forecast_Qty) === isEmpty(Sales_Outlook)) return undefined
  return isEmpty(Forecast_Qty) ? 'Enter Forecast Qty.' : 'Select Sales Outlook.'
}

const isNew = (sku: EnteredSku, name: 'Forecast_Qty' | 'Sales_Outlook') =>
  toNumber(sku[name]) !== toNumber(sku.Material_Info[name])

/** Only then is it sent. */
export const isEntered = (sku: EnteredSku) => isNew(sku, 'Forecast_Qty') || isNew(sku, 'Sales_Outlook')

/** The record as it is sent, with what follows from another quantity. */
export function recordOf(sku: EnteredSku): SkuDetail {
  const { Material_Info, Current_Month, Forecast_Qty, Sales_Outlook, Price, unit } = sku
  if (!isNew(sku, 'Forecast_Qty')) return { ...sku, Material_Info: { ...Material_Info, Sales_Outlook } }
  const Value_on_NRV = getValueOnNrv(Price, Forecast_Qty, Material_Info.Conversion_Factor, unit)
  const Target_AOPB_Achievement_Percent = getAOPBPercentage(Forecast_Qty, Current_Month.AOPB_QTY)
  return {
    ...sku,
    Material_Info: { ...Material_Info, Forecast_Qty, Sales_Outlook, Value_on_NRV },
    Current_Month: { ...Current_Month, Target_AOPB_Achievement_Percent },
  }
}

/** The record keeps the decimals that this hides, until another quantity is typed. */
export const quantityText = ({ Forecast_Qty }: EnteredSku) =>
  isEmpty(Forecast_Qty) ? '' : String(Number(withDecimals(Forecast_Qty, 2)))

const quantity = (label: string, figure: Figure | null | undefined): EntryFigure => ({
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

export function monthFigures({
  Material_Info: { Conversion_Factor },
  Current_Month,
  Current_Month_Prev_Year,
  Price,
  Forecast_Qty,
  unit,
}: EnteredSku) {
  const value = isEmpty(Price) ? '' : getValueOnNrv(Price, Forecast_Qty, Conversion_Factor, unit)
  const growth = getSalesPercentage(Forecast_Qty, Current_Month_Prev_Year.Sales_Qty)
  return [
    quantity('AOPB Qty', Current_Month.AOPB_QTY),
    quantity('LY Sales Qty', Current_Month_Prev_Year.Sales_Qty),
    { label: 'Value On NRV', text: formatWholeRupees(value) },
    percentage('FC vs AOPB', getAOPBPercentage(Forecast_Qty, Current_Month.AOPB_QTY), FIXED_EDGES.aopb),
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
