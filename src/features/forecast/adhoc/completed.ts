import { orGoBack } from '@/core/navigation'
import { userData } from '@/core/user'
import { isRegionalManager } from '@/planning/acting'
import { getForecastSummary, getTerritoryEmloyee } from '../AdhocForecastDao'
import { AdhocSummaryPageModel, fcTerritoryCode } from '../handovers'
import type { SummaryRow } from '../summary/contract'

/** With the user's own role, whichever he acts in. */
export const handOverTask = ({ Loc_Type, Loc_Code, Month, Year }: SummaryRow) =>
  AdhocSummaryPageModel.set({
    Employee_Role: userData.value.Role,
    Location_Type: Loc_Type,
    Location_Code: Loc_Code,
    Month,
    Year,
  })

async function creatorOf(TerritoryCode: string) {
  const { Employee_Code, Role } = userData.value
  const [creator] = await getTerritoryEmloyee({
    Month: '',
    Year: '',
    Requester: Employee_Code,
    EmpRole: Role,
    TerritoryCode,
  })
  return creator && { Employee_Code: creator.Requestor, Employee_Role: 'TI' }
}

/** Once he has chosen a territory, a regional manager is shown those of its seller. */
export async function showCompletedFcs(Location_Type: string): Promise<SummaryRow[]> {
  const { Employee_Code, Role } = userData.value
  const owner =
    isRegionalManager(Role) && Location_Type === 'Territory'
      ? await creatorOf(orGoBack(fcTerritoryCode.value))
      : { Employee_Code, Employee_Role: Role }
  return owner ? (await getForecastSummary({ ...owner, Location_Type })).Completed : []
}
