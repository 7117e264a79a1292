import { collection } from './collection'
import { customers } from './customers'
import { newCustomers } from './newCustomers'
import { offline } from './offline'
import { domesticOrders } from './orders/domestic'
import { ibOrders } from './orders/ib'
import { filters } from './filters'
import { support } from './support'

/** Every path for signed-in users. */
export const handlers = {
  ...collection,
  ...customers,
  ...newCustomers,
  ...offline,
  ...domesticOrders,
  ...ibOrders,
  ...filters,
  ...support,
}
