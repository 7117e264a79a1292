/*
 * Builds rows for the device's outbound tables as one employee of the test company, ti@, would
 * leave them. `customersToVisit` picks the customers, `visitOf` takes one of them by position and
 * fills five tables for him, and `officeWorkOf` adds four rows that depend on no turn. Customer,
 * employee and territory codes are read from the company passed in, so both functions need the
 * same company that the rows are meant for.
 */
import type { NewRow, OutboundTable } from '@/device/database/schema'
import { customersOf, dateText, depotFor, employeeByEmail, monthOf, type Company } from '../company'
import { monthFields as collectionMonth } from '../features/collection/ladder'
import { isUnderWay } from '../features/credit/requests'
import { unblocksOf } from '../features/credit/unblocks'
import { monthFields as forecastMonth, nextMonthOf } from '../features/forecast/ladder'
import { trackersOf } from '../features/liquidity/tracker'
import { featureState } from '../server/handler'

/**
 * A union with one member per table, so that `tableName` decides the type of `data`. With two
 * independent fields, a row of one table could stand under the name of another.
 */
export type SavedRow = {
  [Table in OutboundTable]: { tableName: Table; data: NewRow<Table> }
}[OutboundTable]

/** The customers of ti@ who may order, and whose stock nobody had counted today when they were first asked for. */
export const customersToVisit = featureState((company) => {
  const counted = trackersOf(company).filter(({ day }) => day === company.today)
  // `lob` is compared as text: '01' and '02' pass, '03' does not. A blocked customer stays if his
  // block still allows new orders. Customers are compared as objects, not by code.
  return customersOf(company, employeeByEmail(company, 'ti@tova.example')!).filter(
    (one) =>
      one.lob < '03' &&
      (!one.block || one.block.allowsNewOrders) &&
      counted.every(({ customer }) => customer !== one),
  )
})

/** What ti@ may save on his device at one customer's. The service accepts each once. */
export function visitOf(company: Company, turn: number): SavedRow[] {
  const Employee_Code = employeeByEmail(company, 'ti@tova.example')!.code
  // `turn` counts from 0 and must be below the length of the list; beyond it the destructuring
  // throws.
  const { code, territory, lob } = customersToVisit(company)[turn]!
  const target = company.padTargets.find((one) => one.territory === territory && !one.crop)!
  // Turn 7 gives ZZZFK0007A, so each turn has a number of its own. It keeps its ten characters up
  // to turn 9999.
  const [today, pan] = [dateText(company.today), `ZZZFK${String(turn).padStart(4, '0')}A`]
  const [material] = company.materials.values()
  const name = `visit ${turn}`

  // The order, the new customer and the profile carry `visit 7` for turn 7, which tells their turn
  // apart. The PAD entry has the turn in its acres, plus one so that turn 0 does not give zero.
  return [
    {
      tableName: 'NO_Master',
      data: {
        CUSTOMER_CODE: code,
        Requestor_Code: Employee_Code,
        Cart: [{ Material_Code: material!.code, Qty: '1', Requestor_Remarks: name }],
      },
    },
    {
      tableName: 'NC_Master',
      data: {
        Customer_Name: name,
        Data: {
          firm: { name, EmployeeCode: Employee_Code, state: territory.state.id },
          creditLimit: { annualSales: '1', creditLimitAmount: '1' },
          functions: { territory: territory.id, Lob: lob, deliveryPlant: depotFor(territory, lob).id },
          excise: { firmPanNo: pan, gstNo: 'NA' },
        },
      },
    },
    {
      tableName: 'Liquidity_Tracker_Request',
      data: {
        CUSTOMER_CODE: code,
        RETAILER_ID: '',
        MONTH_YEAR: today,
        ListAdd: [{ Product_ID: material!.code, SS: '1' }],
      },
    },
    {
      tableName: 'PADOutboundMaster',
      data: {
        Data: {
          Employee_Code,
          Type: 'Save',
          Request_Code: 'NA',
          Territory_Code: territory.id,
          Initiative_Name: target.initiative,
          Date_Of_PAD: today,
          CROP_ID: target.product.crops[0]!.name,
          Product_Code: target.product.name,
          Entry_Mode: 'QUICK',
          Farmer_Count: '1',
          Total_Acres: String(turn + 1),
        },
      },
    },
    { tableName: 'CustomerProfile', data: { Customer_Code: code, ModifiedBy: Employee_Code, Image: name } },
  ]
}

/** And the rest: his month's plans, in both versions of the forecast, and the request for a blocked customer. */
export function officeWorkOf(company: Company): SavedRow[] {
  const user = employeeByEmail(company, 'ti@tova.example')!
  const [Territory_Code] = user.territories
  // A customer whose unblock request is still under way is passed over, so the request below is
  // not a second one for him. At least one other blocked customer must be left, or `blocked.code`
  // throws.
  const busy = [...unblocksOf(company).values()].filter(isUnderWay).map(({ customer }) => customer)
  const blocked = customersOf(company, user).find((one) => one.block && !busy.includes(one))!
  // Both forecast rows share these fields and so speak of the same month, the next one. The
  // collection plan further down is for the current month.
  const month = { Territory_Code, ...forecastMonth(nextMonthOf(company)), Employee_Code: user.code }
  const sku = { Material_Code: '300101', NForecast_Qty1: 25, NForecast_Qty2: 15, NNForecast_Qty: 30 }

  return [
    {
      tableName: 'UBLMaster',
      data: {
        CUSTOMER_CODE: blocked.code,
        JUSTIFICATION: 'Will pay',
        TILL_DATE: dateText(company.today),
        Form_Name: 'UnblockCustomer',
      },
    },
    {
      tableName: 'ForecastInboundMaster',
      data: { Territory_Code, Whole_Plan: { ...month, Save_Type: 'SAVE', Material_Details: [sku] } },
    },
    {
      tableName: 'ForecastOutboundMaster',
      data: {
        Territory_Code,
        Submit_Type: '2',
        Planned_Material: { ...month, Save_Type: 'SUBMIT', N_PCT: 100, NN_PCT: 100 },
      },
    },
    {
      tableName: 'CollectionMaster',
      data: {
        Territory_Code,
        Collection_JSON: {
          ...collectionMonth(monthOf(company.today)),
          empCode: user.code,
          areaCode: Territory_Code,
          type: 'SAVE',
          overDueInformation: [{ overdueAging: '0-30', collectionPlan: 1, custInfo: [] }],
        },
      },
    },
  ]
}
