export type OptionLists = Record<string, { ID: number; Description: string }[]>

const numbered = (...texts: string[]) => texts.map((Description, place) => ({ ID: place + 1, Description }))

const productOpts = numbered('Product', 'Category')
const qtyOpts = numbered('Quantity', 'Value')
const monthOpts = numbered('N Month', 'N+1 Month', 'N+2 Month')

export const OPTIONS: OptionLists = { Level: productOpts, Show: qtyOpts, Month: monthOpts }

const CLOSED = {
  FC_Qty: '1200',
  Val_On_NRV: '₹5,40,000',
  AOPB: '1,500',
  FC_vs_AOPB: '80%',
  Sales: '1,000',
  Growth: '20%',
}
const OPEN = { FC_Qty: '', Val_On_NRV: '-', AOPB: '-', FC_vs_AOPB: '-', Sales: '-', Growth: '-' }

/** The first period is the closed one. */
export const planningRows = (periods: readonly string[]) =>
  periods.map((RowTitle, place) => ({ RowTitle, isEnabled: place > 0, ...(place ? OPEN : CLOSED) }))

export const PERIODS = ['N', 'NN', 'NNN'] as const

type PeriodFigures = Record<
  `${(typeof PERIODS)[number]}${'AOPB_Qty' | 'Forecast_Qty' | 'Forecast_Value'}`,
  number
>

export const SUMMARY_ROWS = ['A', 'B', 'C', 'D', 'E'].map((letter, place) => {
  const figures = PERIODS.flatMap((period, later) => {
    const aopb = 1500 - 200 * place + 150 * later
    const forecast = aopb - 60 * (place + later)
    return [
      [`${period}AOPB_Qty`, aopb],
      [`${period}Forecast_Qty`, forecast],
      [`${period}Forecast_Value`, forecast * 450],
    ]
  })
  return {
    ProductId: place + 1,
    Name: `Sample Product ${letter}`,
    ...(Object.fromEntries(figures) as PeriodFigures),
  }
})
