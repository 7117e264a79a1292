/*
 * Answers the downloads that fill the device's tables. Materials, depots and customers are first
 * narrowed to what the signed-in user may see, then turned into rows by the builders of
 * masterRows. The calls only read the company's data. GetCustomers answers in pages, the other
 * lists come whole.
 */
import type { OfflineService } from '@/device/sync/contract'
import { customersOf, locationRowsOf, standingOf, territoriesOf } from '../../company'
import { visibleCustomer } from '../customers/customerRecords'
import { ok, type Context, type Handlers } from '../../server/handler'
import {
  creditRow,
  cropProductRows,
  customerRows,
  padTargetRows,
  priceRow,
  productMasterRow,
  stockRow,
} from './masterRows'

const CUSTOMERS_A_PAGE = 500

const materialsOf = ({ company, user }: Context) =>
  [...company.materials.values()].filter(({ lob }) => user.lobs.includes(lob))

function depotsOf({ company, user }: Context) {
  const ofTerritories = territoriesOf(company, user).flatMap(({ depot, vessaDepot }) => [depot, vessaDepot])
  // Customers name a depot of their own, so those join the depots of the territories. The set
  // drops repeated depots, which would double their rows of stock and prices.
  return [...new Set([...ofTerritories, ...customersOf(company, user).map(({ depot }) => depot)])]
}

export const offline: Handlers<OfflineService> = {
  'Offline/GetMasters': {
    actor: 'Employee_Code',
    answer(_request, context) {
      const { company, user } = context
      return ok({
        LocationMaster: locationRowsOf(company, user),
        ProductMaster: materialsOf(context).map(productMasterRow),
        PADTargetMaster: padTargetRows(context),
        CropProductMaster: cropProductRows(company),
      })
    },
  },

  'Offline/GetStock': {
    actor: 'Employee_Code',
    answer(_request, context) {
      const materials = materialsOf(context)
      const pairs = depotsOf(context).flatMap((depot) =>
        materials.map((material) => [depot, material] as const),
      )
      // The builders give undefined for a pack the depot lacks, and the empty list makes flatMap
      // drop it.
      return ok({
        ProductStock: pairs.flatMap((pair) => stockRow(...pair) ?? []),
        ProductPriceMaster: pairs.flatMap((pair) => priceRow(...pair) ?? []),
      })
    },
  },

  'Offline/GetCustomers': {
    actor: 'Employee_Code',
    answer({ After }, context) {
      // Codes compare as text in the filter and in the sort alike. The two must agree, or going on
      // after the last code of a page would skip customers or repeat them.
      const rest = customersOf(context.company, context.user)
        .filter(({ code }) => code > After)
        .sort((a, b) => (a.code < b.code ? -1 : 1))
      const page = rest.slice(0, CUSTOMERS_A_PAGE)
      // 1200 customers take three calls, with 700, 200 and then 0 remaining. customerRows is
      // called once, so the whole page shares its territory figures.
      return ok({
        CustomerMaster: page.map(customerRows(context.company)),
        Remaining: rest.length - page.length,
      })
    },
  },

  'Offline/GetCustomer': {
    actor: 'Employee_Code',
    answer: ({ Customer_Code }, context) =>
      ok({ CustomerMaster: [customerRows(context.company)(visibleCustomer(context, Customer_Code))] }),
  },

  'Offline/GetCredit': {
    actor: 'Employee_Code',
    answer: (_request, { company, user }) =>
      ok({
        Credit: customersOf(company, user).map((customer) =>
          creditRow(customer, standingOf(company, customer)),
        ),
      }),
  },
}
