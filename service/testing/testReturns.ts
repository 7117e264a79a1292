// For tests: customers and invoices that no sample return has touched.
import { customersOf, employeeByEmail, ledgerOf, type Company } from '../company'
import { batchesOf } from '../features/returns/batches'
import { returnsOf } from '../features/returns/samples'

/** Customers of `ti@`, each with an invoice of two materials and another of a third one: the latest, first in the lists. */
export function returnSamples(company: Company) {
  const busy = [...returnsOf(company).requests.values()].map(({ customer }) => customer)
  return customersOf(company, employeeByEmail(company, 'ti@tova.example')!, { LOB: '01' })
    .filter((customer) => !busy.includes(customer))
    .flatMap((customer) => {
      const invoices = ledgerOf(company, customer).invoices.filter((invoice) =>
        invoice.lines.every((line) => Number(batchesOf(invoice, line)[0]!.entry.Batch_Qty) >= 5),
      )
      const double = invoices.findLast(({ lines }) => lines.length === 2)
      const single = invoices.findLast(
        ({ lines }) =>
          lines.length === 1 && double?.lines.every(({ material }) => material !== lines[0]!.material),
      )
      return double && single ? { customer, double, single } : []
    })
}
