// The statements that screens run, from the application's own modules. Those need Vite to load them.
import * as customers from '@/features/customers/queries'
import * as orders from '@/features/orders/newOrder/queries'
import * as sync from '@/features/sync/queries'
import * as filters from '@/filters/queries'
import type { Statement } from '@/device/database/sql'
import type { Customer, Material } from '../service/company'

export function statementsFor(customer: Customer, materials: Material[]): Record<string, Statement> {
  const { code, name, city, pinCode, pan, territory } = customer
  const scope = { LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory: territory.id }
  const firm = { Name: name, City: city, PinCode: pinCode, PanNo: pan, GstNo: 'NA' }
  return {
    findAllCustomer: customers.findAllCustomer(scope),
    getCustomerPortfolio: customers.getCustomerPortfolio(code),
    getCustomerDetailsByCustomer: customers.getCustomerDetailsByCustomer(code),
    getDuplicateCustomer: customers.getDuplicateCustomer(firm),
    getAllProductCategoryFilter: filters.getAllProductCategoryFilter(),
    getSKUByProduct: filters.getSKUByProduct(materials[0]!.product.code),
    GetProductList: orders.GetProductList('01,02', 'NA', code),
    GetProductListByMaterials: orders.GetProductListByMaterials(
      materials.map(({ code }) => code),
      code,
    ),
    getOrderDetails: orders.getOrderDetails('1'),
    getAllSyncSummary: sync.getAllSyncSummary(),
  }
}
