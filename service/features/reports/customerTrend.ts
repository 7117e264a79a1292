/*
 * Shows how one customer's sales and collections run over the months, and lets an employee ask for
 * a workbook of the customer's invoices and payments. A request is only noted, with its period and
 * requester. The next look at the report lists it as completed with a file code, and the workbook
 * is made from the ledger when that code is fetched. The noted requests are one list for the whole
 * company, and reading it goes through ownTrends, which leaves each employee his own.
 */
import type { CustomerTrendService, TrendRow } from '@/features/reports/contract'
import { dateText, ledgerOf, percent, type Customer, type Day, type Employee } from '../../company'
import { featureState, notFound, ok, refuse, type Context, type Handlers } from '../../server/handler'
import { sheetOf, storeWorkbook, withSums } from '../../server/workbooks'
import { visibleCustomer } from '../customers/customerRecords'
import {
  checkedDay,
  monthlyCollections,
  monthlySales,
  scaleOf,
  selectionOf,
  seriesOf,
  totalOf,
} from './scope'

/**
 * A noted request. It holds no figures, so the file shows the ledger as it is at the time of the
 * download.
 */
interface Trend {
  code: string
  requester: Employee
  customer: Customer
  day: Day
  from: Day
  to: Day
}

const trendsOf = featureState((): Trend[] => [])
/**
 * Compares the employee objects themselves, so the requester must be the very object that the
 * context carries.
 */
const ownTrends = ({ company, user }: Context) =>
  trendsOf(company).filter(({ requester }) => requester === user)

const rowOf = ({ day, from, to }: Trend, Status: string): TrendRow => ({
  Request_Date: dateText(day),
  From_Date: dateText(from),
  To_Date: dateText(to),
  Status,
})

function storeTrend(context: Context, { customer, from, to }: Trend) {
  const { invoices, payments } = ledgerOf(context.company, customer)
  // Both ends belong to the period. Days are texts with the year first, so comparing them as texts
  // puts them in order of time.
  const isWithin = ({ date }: { date: Day }) => date >= from && date <= to
  // One row for each line of an invoice, so an invoice with three materials gives three rows that
  // share date and number.
  const sales = invoices
    .filter(isWithin)
    .flatMap((invoice) => invoice.lines.map((line) => ({ ...line, invoice })))
  return storeWorkbook(
    context,
    `Customer Trend ${customer.code}`,
    withSums(
      sheetOf('Sales', sales, {
        // A text with only a date is read as midnight UTC, whatever the time zone of the server.
        Date: ({ invoice }) => new Date(invoice.date),
        'Invoice No': ({ invoice }) => invoice.number,
        Material: ({ material }) => material.name,
        'Qty (kg / L)': ({ quantity }) => quantity,
        'Amount (₹)': ({ amount }) => amount,
      }),
    ),
    withSums(
      sheetOf('Collections', payments.filter(isWithin), {
        Date: ({ date }) => new Date(date),
        'Payment No': ({ number }) => number,
        Mode: ({ mode }) => mode,
        'Amount (₹)': ({ amount }) => amount,
      }),
    ),
  )
}

export const customerTrend: Handlers<CustomerTrendService> = {
  'CustomerTrendReport/GetPerformance': {
    actor: null,
    answer(request, context) {
      // Comes first, so that a customer whom the user may not see is refused before anything is
      // worked out.
      const customer = visibleCustomer(context, request.CustomerCode)
      const selection = selectionOf(context, request)
      const scale = scaleOf(request.Divider)
      const sales = monthlySales(context.company, selection)
      const collections = monthlyCollections(context.company, selection)
      // The totals stay unscaled here, because the percentages below are taken from them; only the
      // answer is scaled.
      const sold = totalOf(sales, 'Actual_Sales')
      const planned = totalOf(sales, 'AOPB')
      const soldLastYear = totalOf(sales, 'LFY_Actual_Sales')
      return ok({
        Customer_Name: customer.name,
        ...seriesOf(sales, scale, 'Actual_Sales', 'AOPB', 'LFY_Actual_Sales', 'Returns', 'LFY_Returns'),
        ...seriesOf(collections, scale, 'Actual_Collections', 'LFY_Actual_Collections'),
        AOPB_Total: scale(planned),
        Actual_Sales_Total: scale(sold),
        LFY_Actual_Sales_Total: scale(soldLastYear),
        Actual_Collections_Total: scale(totalOf(collections, 'Actual_Collections')),
        AOPB_Percent: percent(sold, planned),
        LFY_Actual_Sales_Percent: percent(sold, soldLastYear),
        // The back end plays the ERP, which has finished every request by the next time that it is asked.
        Customer_Trend_Sales_Report: ownTrends(context)
          .filter((trend) => trend.customer === customer)
          .map((trend) => ({ ...rowOf(trend, 'Completed'), File_Code: trend.code })),
      })
    },
  },

  'CustomerTrendReport/GenrateCustomerTrendReport': {
    actor: 'Email',
    answer({ Customer_Code, From_Date, To_Date }, context) {
      const { company, user } = context
      const trends = trendsOf(company)
      // The code follows from the length of the list: TR100001, then TR100002. The list must
      // therefore only grow, or two requests would share a code.
      const trend = {
        code: `TR${100_001 + trends.length}`,
        requester: user,
        customer: visibleCustomer(context, Customer_Code),
        day: company.today,
        from: checkedDay(From_Date),
        to: checkedDay(To_Date),
      }
      // Checked before the push, so that a refused request leaves no trace. A period of a single
      // day is valid.
      if (trend.to < trend.from) refuse('The period is not valid.')
      trends.push(trend)
      return ok(rowOf(trend, 'Request processing in SAP'))
    },
  },

  'CustomerTrendReport/GetPerformanceFile': {
    actor: null,
    async answer({ File_Code }, context) {
      // Searches the user's own requests only, so the code of somebody else's is answered as not
      // found.
      const trend = ownTrends(context).find(({ code }) => code === File_Code) ?? notFound()
      return ok(await storeTrend(context, trend))
    },
  },
}
