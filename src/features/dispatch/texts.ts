// What the dispatch screens say about their request and figures.
import type { Figure } from '@/core/money'
import { userData } from '@/core/user'
import { periodText } from '@/features/reports/pieces'
import type { Conversion } from '@/ui/dialogs/askUnit'
import type { Tone } from '@/ui/tone'
import type { DispatchRequest } from './contract'

export const unitTextOf = (conversion: Conversion) =>
  conversion === 'CASES' ? '* All Qty in Cases' : '* All Qty in Kg/Ltr'

export const lineText = ({ LOB }: DispatchRequest) => userData.value.LOB.find(({ Id }) => Id === LOB)?.Title

export const monthsText = ({ From, To }: Pick<DispatchRequest, 'From' | 'To'>) =>
  periodText(Number(From), Number(To))

export function depotsText({ Depot_Code }: DispatchRequest) {
  if (Depot_Code === 'NA') return 'All depots'
  const { length } = Depot_Code.split(',')
  if (length > 1) return `${length} depots`
  return userData.value.Depot.find(({ Id }) => Id === Depot_Code)?.Title
}

export const narrows = (list: string | undefined): list is string => !!list && list !== 'NA'

export const productsText = ({ Product_Category, Product_Code }: DispatchRequest) =>
  narrows(Product_Code) ? 'Chosen products' : narrows(Product_Category) ? 'One category' : undefined

const CAPACITY_TONES: Record<string, Tone | undefined> = { 1: 'green', 2: 'amber', 3: 'red', 4: 'red' }

export const capacityTone = (flag: Figure) => CAPACITY_TONES[flag] ?? 'neutral'
