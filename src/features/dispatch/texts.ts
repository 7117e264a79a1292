// What the dispatch screens say about their request and figures.
import type { Figure } from '@/core/money'
import { inOneLine } from '@/core/text'
import { areaText, periodText } from '@/filters/scope'
import type { Conversion } from '@/ui/dialogs/askUnit'
import type { Tone } from '@/ui/tone'
import type { DispatchRequest } from './contract'

export const unitTextOf = (conversion: Conversion) =>
  conversion === 'CASES' ? '* All Qty in Cases' : '* All Qty in Kg/Ltr'

export const narrows = (list: string | undefined): list is string => !!list && list !== 'NA'

export const areaOf = (request: DispatchRequest) =>
  areaText({
    LOB: request.LOB,
    Zone: request.Zone_Code,
    Depot: request.Depot_Code,
    productCategory: request.Product_Category,
    products: request.Product_Code,
  })

/** "1st - 7th · Dec 2026" */
export const requestedWeeks = ({ Week, From, To }: Pick<DispatchRequest, 'Week' | 'From' | 'To'>) =>
  inOneLine(narrows(Week) && Week.replaceAll(',', ', '), periodText(From, To))

const CAPACITY_TONES: Record<string, Tone | undefined> = { 1: 'green', 2: 'amber', 3: 'red', 4: 'red' }

export const capacityTone = (flag: Figure) => CAPACITY_TONES[flag] ?? 'neutral'
