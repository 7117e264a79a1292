import { showAlert } from '@/core/feedback'
import { errorMessage, serviceClient } from '@/core/service'
import { chartOf } from './charts/series'
import type { CustomerTrendService, LastYearRequest, TrendRequest } from './contract'

const { read, write } = serviceClient<CustomerTrendService>()

export async function getdata(request: LastYearRequest) {
  const { Data } = await read('CustomerTrendReport/GetPerformance', request, {
    Actual_Sales: 'rows',
    AOPB: 'rows?',
    LFY_Actual_Sales: 'rows?',
    Returns: 'rows?',
    LFY_Returns: 'rows?',
    Actual_Collections: 'rows?',
    LFY_Actual_Collections: 'rows?',
    Customer_Trend_Sales_Report: 'rows?',
  })
  return {
    ...Data,
    lastyear_FY_sales: chartOf('By month', {
      Sales: [Data.Actual_Sales],
      AOPB: [Data.AOPB],
      Collection: [Data.Actual_Collections],
    }),
    lastyear_FY_Collection: chartOf('By month', {
      'Last FY': [Data.LFY_Actual_Collections],
      'This FY': [Data.Actual_Collections],
    }),
    lastyear_FY_returns: chartOf('By month', {
      'Last FY Sales': [Data.LFY_Actual_Sales],
      'Last FY Returns': [Data.LFY_Returns],
      Sales: [Data.Actual_Sales],
      Returns: [Data.Returns],
    }),
  }
}

export type LastYearReport = Awaited<ReturnType<typeof getdata>>

export async function ReportRequest(request: TrendRequest) {
  const reply = await write('CustomerTrendReport/GenrateCustomerTrendReport', request, {
    onRefusal({ Code, Data }) {
      errorMessage(Code, Data)
      void showAlert('Problem in Submiting ..')
    },
  })
  return reply.Data
}

export const GetDownloadFileProductPerformance = async (File_Code: string) =>
  (await read('CustomerTrendReport/GetPerformanceFile', { File_Code }, 'text')).Data
