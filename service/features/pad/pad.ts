import { sortBy } from '@/core/lists'
import type { HistoryRecord, PadQuery, PadService } from '@/features/pad/contract'
import { dateText, type Company } from '../../company'
import { checkActor, ok, type Context, type Handlers, type Received } from '../../server/handler'
import { dateOf, sheetOf, storeWorkbook } from '../../server/workbooks'
import { deleteRecord, pageOf, saveRecord, statusOf } from './entry'
import { farmersIn, storeTemplate } from './farmerSheets'
import { initiativeFiguresOf, padSelectionOf, recordsIn } from './figures'
import { initiativesOf, offeredCropsOf, productsOf, territoriesWithTarget } from './lists'
import { padRecordsOf, type PadRecord } from './records'

const newestFirst = (context: Context, query: Received<PadQuery>) =>
  sortBy(recordsIn(context.company, padSelectionOf(context, query)), '-day', '-code')

const summaryOf = (record: PadRecord) => ({
  Request_Code: record.code,
  Initiative_Name: record.initiative,
  Date_Of_PAD: dateText(record.day),
  Crop: record.crop,
  Product_Code: record.product?.name ?? '',
  // A record that is only saved may have neither yet.
  Farmer_Count: record.farmerCount || '',
  Total_Acres: record.acres || '',
})

const historyRowOf = (record: PadRecord): HistoryRecord => ({
  ...summaryOf(record),
  Location_Code: record.territory.id,
  Location_Name: record.territory.title,
  Status: statusOf(record),
  Created_By: record.author.name,
})

const pendingRowOf = (record: PadRecord) => ({
  ...summaryOf(record),
  Territory_Code: record.territory.id,
  title: record.territory.title,
})

/** For each mobile, the number of submitted records that name it. */
function namingsOf(company: Company) {
  const counts = new Map<string, number>()
  for (const { isSubmitted, farmers } of padRecordsOf(company).values()) {
    if (!isSubmitted) continue
    for (const mobile of new Set(farmers.map(({ Farmer_Mobile }) => Farmer_Mobile)))
      counts.set(mobile, (counts.get(mobile) ?? 0) + 1)
  }
  return counts
}

export const pad: Handlers<PadService> = {
  'PAD/GetInitiativeList': {
    actor: null,
    answer: ({ Territory_Code }, context) =>
      ok({
        Initiative_List: initiativesOf(context, Territory_Code).map((Initiative_Name) => ({
          Initiative_Name,
        })),
      }),
  },

  'PAD/GetProductList': {
    actor: null,
    answer: (request, context) => ok({ Product: productsOf(context, request, request.Crop) }),
  },

  'PAD/GetCropList': {
    actor: null,
    answer: (request, context) => ok({ Crop: offeredCropsOf(context, request, request.Product_Code) }),
  },

  'PAD/GetTerritoryList': {
    actor: null,
    answer({ Region_Code, Initiative_Name }, context) {
      const territories = territoriesWithTarget(context, Region_Code, Initiative_Name)
      return ok({ Territory_List: territories.map(({ id }) => ({ Territory_Code: id })) })
    },
  },

  'PAD/GetFarmerCropProductDetails': {
    actor: null,
    answer: (request, context) => ok(pageOf(context, request)),
  },

  'PAD/SaveSubmitPADData': {
    actor: 'Employee_Code',
    nested: { Farmer_Information: [{}], Image: [{}], ExcelFile: {} },
    answer: (request, context) => ok({ Request_Code: saveRecord(context, request) }),
    created: ({ Data }) => `PAD record ${Data.Request_Code}`,
  },

  'PAD/DeletePADData': {
    actor: null,
    answer: ({ Request_Code }, context) => ok(deleteRecord(context, Request_Code)),
  },

  'PAD/GetPADFarmersExcelFile_Format': {
    actor: null,
    answer: async (_request, context) => ok({ URL: await storeTemplate(context) }),
  },

  'PAD/Populate_FarmerExcel': {
    actor: null,
    nested: { ExcelFile: {} },
    async answer({ ExcelFile }, { user }) {
      checkActor(user, ExcelFile?.Requester)
      return ok({ Farmer_Information: await farmersIn(ExcelFile.Attachment) })
    },
  },

  'PAD/GetFarmerDuplicateCount': {
    actor: null,
    nested: { DuplicateList: [{}] },
    answer({ DuplicateList = [] }, { company }) {
      const counts = namingsOf(company)
      return ok(DuplicateList.map(({ Mobile_No }) => ({ Mobile_No, Duplicate: counts.get(Mobile_No) ?? 0 })))
    },
  },

  'PAD/GetPADDashboardData': {
    actor: 'Employee_Code',
    answer: (query, context) =>
      ok({ PadData: initiativeFiguresOf(context.company, padSelectionOf(context, query)) }),
  },

  'PAd/GetPADPendingList': {
    actor: 'Employee_Code',
    answer: (query, context) =>
      ok({
        PendingList: newestFirst(context, query)
          .filter(({ isSubmitted, author }) => !isSubmitted && author === context.user)
          .map(pendingRowOf),
      }),
  },

  'PAd/GetPADHistroyList': {
    actor: 'Employee_Code',
    answer: (query, context) => ok({ HistoryList: newestFirst(context, query).map(historyRowOf) }),
  },

  'PAD/GetPADHistroyFile': {
    actor: 'Employee_Code',
    async answer(query, context) {
      const sheet = sheetOf('PAD History', newestFirst(context, query).map(historyRowOf), {
        'Request Code': (row) => row.Request_Code,
        Territory: (row) => row.Location_Name,
        Initiative: (row) => row.Initiative_Name,
        Date: (row) => dateOf(row.Date_Of_PAD),
        Crop: (row) => row.Crop,
        Product: (row) => row.Product_Code,
        Farmers: (row) => row.Farmer_Count,
        Acres: (row) => row.Total_Acres,
        Status: (row) => row.Status,
        'Created By': (row) => row.Created_By,
      })
      return ok({ URL: await storeWorkbook(context, 'PAD History', sheet) })
    },
  },
}
