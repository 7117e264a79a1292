// The four comparisons, and the scales and the total of the list.
import { sumOf } from '@/core/lists'
import { CRORE, getFixed, LAKH, toNumber } from '@/core/money'
import { TOTAL_ROW } from '@/ui/heatmap/axes'
import { percentageOf } from '@/ui/heatmap/percentages'
import type { Acres, Goods, PcslType, Percentages, PerformanceRow } from './contract'

type Member = keyof (Acres & Goods)

export const COMPARISONS = {
  PAD_VS_PAD_TARGET: { text: 'PAD VS PAD TARGET', title: 'PAD vs target', member: 'Pad_Target_Pct' },
  PAD_VS_BRENVIK_MI: { text: 'PAD VS BRENVIK MI', title: 'PAD vs MI', member: 'Brenvik_Mi_Pct' },
  POTENTIAL_SALES_VS_SALES: {
    text: 'POTENTIAL SALES VS SALES',
    title: 'Potential vs sales',
    member: 'Sales_Pct',
  },
  POTENTIAL_SALES_VS_LIQUIDITY: {
    text: 'POTENTIAL SALES VS LIQUIDITY',
    title: 'Potential vs liquidity',
    member: 'Liquidity_Pct',
  },
} as const satisfies Record<PcslType, { text: string; title: string; member: keyof Percentages }>

const ACRES: Member[] = ['Pad_Actual', 'Pad_Target', 'Brenvik_Mi']
const GOODS: Member[] = ['Potential_Sales', 'Sales', 'Liq_Conversion', 'Acrage', 'Conversion']

export const figuresFrom = (figureOf: (member: Member) => number) =>
  Object.fromEntries([...ACRES, ...GOODS].map((member) => [member, figureOf(member)])) as Record<
    Member,
    number
  >

export const percentagesOf = (figures: Acres & Goods): Percentages => ({
  Pad_Target_Pct: percentageOf(figures.Pad_Actual, figures.Pad_Target) ?? undefined,
  Brenvik_Mi_Pct: percentageOf(figures.Pad_Actual, figures.Brenvik_Mi) ?? undefined,
  Sales_Pct: percentageOf(figures.Potential_Sales, figures.Sales) ?? undefined,
  Liquidity_Pct: percentageOf(figures.Potential_Sales, figures.Liq_Conversion) ?? undefined,
})

const scale = (
  divider_val: number,
  label: string,
  divider_acre: number,
  acreLabel: string,
  decimalPoint = 1,
) => ({
  divider_val,
  label,
  divider_acre,
  acreLabel,
  decimalPoint,
})

export function getConversionMapping(Value_Type: string, role: string) {
  if (Value_Type === 'VALUE') {
    const [divider, unit] = role === 'TI' || role === 'RSM' ? [LAKH, 'Lakhs'] : [CRORE, 'Crore']
    return scale(divider, `(Values in ${unit})`, divider, `* Values in ${unit}`)
  }
  if (Value_Type !== 'QTY') return scale(1, '(Qty in cases)', 1, '* in Acres', 0)
  if (role === 'TI') return scale(1, '(Qty in Kg/Ltr)', 1, '* in Acres')
  if (role === 'RSM') return scale(1, '(Qty in Kg/Ltr)', 1000, '* in Thousand Acre')
  return scale(1000, '(Qty in Ton/KLtr)', 1000, '* in Thousand Acre')
}

/** The total adds the figures as they are shown. Its percentages come from those received, which no rounding has bent. */
export function scaledRows(
  received: readonly PerformanceRow[],
  { divider_val, divider_acre, decimalPoint }: ReturnType<typeof getConversionMapping>,
  is_MonthVs: boolean,
) {
  const rows = received.map((row) => ({
    ...row,
    ...figuresFrom((member) =>
      getFixed(toNumber(row[member]) / (ACRES.includes(member) ? divider_acre : divider_val), decimalPoint),
    ),
  }))
  const sumsOf = (list: readonly PerformanceRow[]) =>
    figuresFrom((member) =>
      sumOf(is_MonthVs && member === 'Brenvik_Mi' ? list.slice(-1) : list, (row) => toNumber(row[member])),
    )
  return { rows, total: { ...TOTAL_ROW, ...sumsOf(rows), ...percentagesOf(sumsOf(received)) } }
}
