import { ArrayToCommaSep } from '@/core/lists'
import { userData, userScope } from '@/core/user'
import { dividerMapping } from '@/core/valueScale'
import type { FilterDescription, FilterSelection } from '@/filters/description'
import { locationFieldsWithoutState, monthField, OWN_LEVEL, performanceFields } from '@/filters/fields'
import { findLocations, territoriesOf } from '@/filters/FilterDao'
import type { ForecastReportRequest } from '../contract'

type Name = 'lob' | 'startDate' | 'Zone' | 'Region' | 'Territory'
export type ForecastSelection = FilterSelection<Name>

/** The calendar month for an index that counts January as 0; the present month without one. */
export const _getCurrentMonth = (index = new Date().getMonth()) => index + 1

export const ForecastFilterHelper: FilterDescription<Name> = () => ({
  lob: performanceFields().lob,
  startDate: monthField('Month', _getCurrentMonth()),
  ...locationFieldsWithoutState({
    idPrefix: 'SalesPerformanceSelect',
    opensAt: { ...OWN_LEVEL, State: 'Region' },
    widensFor: ['All', 'Zone', 'Region', 'Territory'],
  }),
})

/** That of the lowest level which the selection restricts. */
export const scaleOf = (selection: ForecastSelection) =>
  dividerMapping[
    (['Territory', 'Region', 'Zone'] as const).find((level) => selection[level] !== 'NA') ?? 'All'
  ]

export async function requestOf(selection: ForecastSelection): Promise<ForecastReportRequest> {
  return {
    Employee_Code: userData.value.Employee_Code,
    Employee_Role: userData.value.Role,
    LOB: selection.lob,
    Zone: selection.Zone,
    Region: selection.Region,
    Territory: await territoriesOf({ ...selection, State: 'NA' }),
    Current_Month: _getCurrentMonth(Number(selection.startDate) - 1),
    Current_Year: new Date().getFullYear(),
    Conversion: 'KGLTR',
  }
}

/** The present month, in all of the user's lines and places. */
export const widestSelection = async (): Promise<ForecastSelection> => ({
  lob: userScope().LOB,
  startDate: String(_getCurrentMonth()),
  Zone: ArrayToCommaSep(await findLocations('Zone'), 'Z_Id', ''),
  Region: ArrayToCommaSep(await findLocations('Region'), 'R_Id', ''),
  Territory: ArrayToCommaSep(await findLocations('Territory'), 'T_Id', ''),
})
