// The rules of a tracker record and its lines.
import { wholePart } from '@/core/money'
import { withOwnChanges, type OwnChanges } from '@/core/ownChanges'
import type { Sku } from '@/filters/contract'
import { checkNumber, notBelow, numbersOnly, rule, wholeNumber } from '@/ui/fields/numberRule'
import type { TrackerLine } from './contract'

export const NO_SKU = 'Please Select Material Code'

const numbers = numbersOnly('Value must be Number. ')

export const FIGURE_RULE = rule(notBelow(0, 'Value must Possitive. '), numbers, wholeNumber)

export const calculateLSOM = ({ SOMOS, SS, EOMCS }: Pick<TrackerLine, 'SOMOS' | 'SS' | 'EOMCS'>) =>
  String(wholePart(SOMOS) + wholePart(SS) - wholePart(EOMCS))

export function setFigure(line: TrackerLine, figure: 'SOMOS' | 'SS' | 'EOMCS', text: string) {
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

export function additionRefusal(lines: readonly TrackerLine[], sku: Sku | undefined, SS: string) {
  if (!sku) return NO_SKU
  return currentStockRefusal(SS) ?? (isListed(lines, sku) ? 'Selected Item already in the list. ' : undefined)
}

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

/** What the form holds, whichever screen it stands on. */
export interface TrackerEntries {
  date: string
  lines: TrackerLine[]
}

/** A line that was only added holds nothing yet. */
export const enteredIn = ({ date, lines }: TrackerEntries) => [
  date,
  ...lines
    .map(({ Product_ID, SOMOS, SS, EOMCS }) => [Product_ID, SOMOS, SS, EOMCS].join(' '))
    .filter((line) => line.trim()),
]

export function sendingRefusal({ date, lines }: TrackerEntries, isNew: boolean) {
  if (!date) return 'Please Enter Date. '
  if (isNew && !lines.length) return 'One Product is Mandatory'
  return lines.some(({ Product_ID, SS }) => SS && !Product_ID) ? NO_SKU : undefined
}

/** A line without a current stock is one to remove. */
export const splitLines = (lines: readonly TrackerLine[]) => ({
  ListAdd: lines.filter(({ SS }) => SS !== ''),
  ListDelete: lines.filter(({ SS }) => SS === ''),
})

/** An update replaces all of a record's lines, and would undo what somebody else has counted meanwhile. */
export const onPresentLines = (present: readonly TrackerLine[], own: OwnChanges<TrackerLine>) =>
  withOwnChanges(present, own, ({ Product_ID }) => Product_ID).map((line) => ({
    ...line,
    LSOM: calculateLSOM(line),
  }))

export const failureText = (code: number) => (code === 301 ? 'Record is Aleady Exist' : 'Process Fail')
