// The rules of a tracker record and its lines.
import type { Sheet } from '@/core/entered'
import { formatKgOrL, toNumber, wholePart } from '@/core/money'
import type { Sku } from '@/filters/contract'
import { checkNumber, notBelow, numbersOnly, rule, wholeNumber } from '@/ui/fields/numberRule'
import type { RecordCheck } from '@/ui/forms/description'
import type { OpenTracker, TrackerLine } from './contract'

const NO_SKU = 'Please Select Material Code'

const numbers = numbersOnly('Value must be Number. ')

export const FIGURE_RULE = rule(notBelow(0, 'Value must Possitive. '), numbers, wholeNumber)

export const calculateLSOM = ({ SOMOS, SS, EOMCS }: Pick<TrackerLine, 'SOMOS' | 'SS' | 'EOMCS'>) =>
  String(wholePart(SOMOS) + wholePart(SS) - wholePart(EOMCS))

export const FIGURES = { SOMOS: 'Opening', SS: 'Current', EOMCS: 'Closing' }
type FigureName = keyof typeof FIGURES

export function setFigure(line: TrackerLine, figure: FigureName, text: string) {
  line[figure] = text
  line.LSOM = calculateLSOM(line)
}

/** Of a current stock that is typed in a dialog. */
export function currentStockRefusal(SS: string) {
  if (!SS.trim()) return 'Please Enter Current Stock'
  if (checkNumber(SS, numbers).messages.length) return 'Only numeric value for Current Stock'
  return wholePart(SS) > 0 ? undefined : 'Value Must Be Possitive For Current Stock'
}

export const wholeStock = (SS: string) => String(wholePart(SS))

export const isListed = (lines: readonly TrackerLine[], { Material_Code }: Sku) =>
  lines.some(({ Product_ID }) => Product_ID === Material_Code)

interface ChosenSku {
  category: string
  product: string
  sku: Sku | undefined
}

/** On the way to an SKU, the first choice that is still to be made. */
export const SKU_CHECKS = (['category', 'product', 'sku'] as const).map((path): RecordCheck<ChosenSku> => ({
  path,
  problem: (chosen) => (chosen[path] ? undefined : NO_SKU),
}))

export const STOCK_CHECK: RecordCheck<{ SS: string }> = {
  path: 'SS',
  problem: ({ SS }) => currentStockRefusal(SS),
}

export const additionChecks = (lines: readonly TrackerLine[]): RecordCheck<ChosenSku & { SS: string }>[] => [
  ...SKU_CHECKS,
  STOCK_CHECK,
  {
    path: 'sku',
    problem: ({ sku }) => (sku && isListed(lines, sku) ? 'Selected Item already in the list. ' : undefined),
  },
]

export function addedLine(lines: readonly TrackerLine[], sku: Sku, SS: string): TrackerLine {
  const figures = { SOMOS: '', SS: wholeStock(SS), EOMCS: '' }
  return {
    Product_ID: sku.Material_Code,
    Product_Name: sku.Material_Name,
    ...figures,
    LSOM: calculateLSOM(figures),
    DETAILS_UID: `s${lines.length + 1}`,
    Status: 'Add',
    Sales: '0',
    Last_Stock: '0',
  }
}

export const blankLine = (dataIndex: number): TrackerLine => ({
  Product_ID: '',
  SOMOS: '',
  SS: '',
  EOMCS: '',
  LSOM: '',
  Sales: '',
  Last_Stock: '',
  dataIndex,
})

export const nameOf = (line: TrackerLine) => line.Product_Name || line.Product_ID || 'Blank line'

/** A line without a current stock is one to remove. */
export const isKept = ({ SS }: TrackerLine) => SS !== ''

/** Not sent yet, in spite of its entries. */
export const isBegun = (line: TrackerLine) => !isKept(line) && !!(line.Product_ID || line.SOMOS || line.EOMCS)

export const splitLines = (lines: readonly TrackerLine[]) => ({
  ListAdd: lines.filter(isKept),
  ListDelete: lines.filter((line) => !isKept(line)),
})

/** An empty figure is the same as 0. */
const figureField = (figure: FigureName) => ({
  caption: FIGURES[figure],
  sent: (line: TrackerLine) => (isKept(line) && toNumber(line[figure])) || '',
  text: (line: TrackerLine) => formatKgOrL(line[figure]),
})

/** But not here, where it takes the line out. */
const currentField = { ...figureField('SS'), sent: ({ SS }: TrackerLine) => SS }

export const TRACKER_SHEET: Sheet<OpenTracker> = {
  fields: { MONTH_YEAR: { caption: 'Date' } },
  lists: {
    LiquidityTrackerArray: () => ({
      nameOf: ({ Product_ID, dataIndex }) => Product_ID || dataIndex,
      captionOf: nameOf,
      fields: { SOMOS: figureField('SOMOS'), SS: currentField, EOMCS: figureField('EOMCS') },
      isWhole: true,
      settled: (line) => ({ ...line, LSOM: calculateLSOM(line) }),
    }),
  },
}

/** Under which a blank line's SKU is marked. */
export const skuMarkOf = ({ dataIndex }: TrackerLine) => `Product_ID ${dataIndex}`

export const sendingChecks = ({ LiquidityTrackerArray }: OpenTracker): RecordCheck<OpenTracker>[] => [
  { path: 'MONTH_YEAR', problem: ({ MONTH_YEAR }) => (MONTH_YEAR ? undefined : 'Please Enter Date. ') },
  {
    path: 'LiquidityTrackerArray',
    problem: ({ LIQUIDITY_TRACKER_ID, LiquidityTrackerArray: lines }) =>
      LIQUIDITY_TRACKER_ID || lines.length ? undefined : 'One Product is Mandatory',
  },
  ...LiquidityTrackerArray.map((line) => ({
    path: skuMarkOf(line),
    problem: () => (line.SS && !line.Product_ID ? NO_SKU : undefined),
  })),
]

export const failureText = (code: number) => (code === 301 ? 'Record is Aleady Exist' : 'Process Fail')
