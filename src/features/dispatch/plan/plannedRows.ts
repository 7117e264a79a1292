// The materials of a week's plan, and what others may have entered for one that is to leave it.
import type { Rows } from '@/core/entered'
import { toNumber, type Figure } from '@/core/money'
import type { Conversion } from '@/ui/dialogs/askUnit'
import type { PlannedMaterial } from '../contract'
import { ENTRIES, quantityText } from './weeksSheet'

export const nameOf = ({ MATERIAL_NAME, MATERIAL_CODE }: PlannedMaterial) => MATERIAL_NAME || MATERIAL_CODE

export const hasAsk = (row: PlannedMaterial) => row.VISIBLE_ZM_ASK === 'TRUE'

export function plannedRows(conversion: Conversion): Rows<PlannedMaterial> {
  const quantity = (caption: string, quantityOf: (row: PlannedMaterial) => Figure | undefined) => ({
    caption,
    sent: quantityOf,
    text: (row: PlannedMaterial) => quantityText(quantityOf(row), conversion),
  })
  return {
    nameOf: ({ MATERIAL_CODE }) => MATERIAL_CODE,
    captionOf: nameOf,
    isWhole: true,
    fields: {
      PLANNED_TO_DISPATCH: quantity('Planned', (row) => row.PLANNED_TO_DISPATCH),
      ZM_WEEK_ASK: quantity(ENTRIES.Zone_Week_Ask, (row) => (hasAsk(row) ? row.ZM_WEEK_ASK : '')),
      ADDITIONAL_PRIORITY: quantity(
        ENTRIES.Week_Additional_Priority,
        (row) => toNumber(row.ADDITIONAL_PRIORITY) || '',
      ),
    },
  }
}
