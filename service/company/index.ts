export type * from './types'
export type { Random } from './random'
export { collectionsFrom, collectionsOf, overdueOn, customersIn, duesOf, newCustomersOf } from './areaFigures'
export * from './channelStock'
export { createCompany } from './company'
export { addCustomer } from './customers'
export { addDays, dateText, dayOf, daysBetween, earlierOf, financialYearStart, laterOf } from './days'
export * from './figures'
export { documentNumber, ledgerOf } from './ledger'
export {
  customersOf,
  employeeByEmail,
  holderOf,
  locationRowsOf,
  matcher,
  maySee,
  territoriesOf,
  userRecordOf,
} from './lookups'
export * from './months'
export { depotFor, priceAt } from './organisation'
export { createRandom } from './random'
export { percent, standingOf, territorySalesOf } from './standing'
export { runsShort } from './stock'
export { gstinFor } from './taxNumbers'
