import type { VillageListItem } from '@/features/marketing/contract'
import type { Choice } from '@/ui/fields/choice'

type Village = Pick<VillageListItem, 'Village_Id' | 'Villlage_Name' | 'Territory_Name'>

/** The list spans several marketing territories, so a name that comes more than once says where it lies. */
export function villagesToldApart(villages: readonly Village[]): Choice[] {
  const counts = new Map<string, number>()
  for (const { Villlage_Name } of villages) counts.set(Villlage_Name, (counts.get(Villlage_Name) ?? 0) + 1)
  return villages.map(({ Village_Id, Villlage_Name, Territory_Name }) => ({
    key: String(Village_Id),
    text:
      counts.get(Villlage_Name)! > 1 && Territory_Name
        ? `${Villlage_Name} (${Territory_Name})`
        : Villlage_Name,
  }))
}
