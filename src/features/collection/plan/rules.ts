import { readNumber, type Figure } from '@/core/money'
import type { Tone } from '@/ui/tone'
import type { AgeingSlab, SlabCustomer } from '../contract'
import { settledSlab, twoDecimals } from '../slabs'

/** "new" offers Save with Submit disabled, "saved" both, "update" only Update, "readOnly" only OK. */
export type PlanMode = 'new' | 'saved' | 'update' | 'readOnly'

const MODES: Record<string, PlanMode | undefined> = { '0 add': 'new', '1 add': 'saved', '2 edit': 'update' }

export const modeOf = (status: Figure, viewType: string) => MODES[`${status} ${viewType}`] ?? 'readOnly'

export function slabTone(label: string): Tone {
  if (label === '0-30' || label === '31-60') return 'green'
  return label === '61-90' ? 'amber' : 'red'
}

export const withShownDues = (slab: AgeingSlab): AgeingSlab => ({
  ...slab,
  custInfo: slab.custInfo.map((customer) => ({
    ...customer,
    overDuesActul: customer.overDues,
    overDues: twoDecimals(readNumber(customer.overDues)),
  })),
})

export interface ChosenCustomers {
  custInfo: SlabCustomer[]
  collectionPlan: Figure
}

/** The slabs after OK of the customer dialog. */
export const withCustomers = (slabs: readonly AgeingSlab[], aging: string, chosen: ChosenCustomers) =>
  slabs.map((slab) =>
    slab.overdueAging === aging
      ? settledSlab({ ...slab, ...chosen })
      : { ...slab, collectionPlan: slab.collectionPlan || 0 },
  )
