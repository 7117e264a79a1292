// The lists of brands, retailers and complaints, as `RecordList` draws them.
import { ArrayToCommaSep } from '@/core/lists'
import { navTo } from '@/core/navigation'
import { inOneLine } from '@/core/text'
import { userData } from '@/core/user'
import { CustomerLocationFilter } from '@/filters/CustomerFilter'
import { territoriesOf } from '@/filters/FilterDao'
import { BY_MARKETING_TERRITORY, BY_SALES_LEVELS, trs, type ListDescription } from '@/records/description'
import { MarketingPlaceFilter } from '@/filters/MarketingFilter'
import type { BrandListItem } from './brands/contract'
import * as CompetitorDao from './CompetitorDao'
import type { ComplaintRow } from './complaints/contract'
import * as NotifyConsernDao from './NotifyConsernDao'
import * as RetailerDao from './RetailerDao'
import type { RetailerListItem } from './retailers/contract'
import * as routes from './routes'

export const brandList: ListDescription<BrandListItem> = {
  ...BY_SALES_LEVELS,
  filter: MarketingPlaceFilter,
  territoriesOf: async (selection) => (await BY_SALES_LEVELS.territoriesOf(selection)) ?? '',
  route: routes.CompetitorProductSummary,
  title: 'Competitor Brands',
  noun: ['brand', 'brands'],
  searches: [
    { label: 'Company', members: ['CompanyName'] },
    { label: 'Brand', members: ['BrandName'] },
  ],
  read: ({ territories }) => CompetitorDao.findAll(territories),
  line: (row) => ({
    title: row.BrandName,
    number: row.BrandId,
    lines: [row.CompanyName, inOneLine(row.TechnicalName, row.Territory_Name)],
  }),
  lineCount: 2,
  open: ({ BrandId }) => navTo(routes.CompetitorProductInfo, { BrandId }),
  add: { label: 'Add Brand', open: () => navTo(routes.NewCompetitorProduct) },
}

export const retailerList: ListDescription<RetailerListItem> = {
  filter: CustomerLocationFilter,
  ownTerritories: () => ArrayToCommaSep(userData.value.Territory, 'Id', 'NA'),
  territoriesOf,
  route: routes.RetailerSummary,
  title: 'Retailers',
  noun: ['retailer', 'retailers'],
  searches: [
    { label: 'Name', members: ['Retailer_Name'] },
    { label: 'Mobile', inputmode: 'tel', members: ['Retailer_Mobile'], keepsText: true },
  ],
  read: ({ territories, selection }) => RetailerDao.findAll(territories, 'NA', selection && ''),
  line: (row) => ({
    title: row.Retailer_Name,
    number: row.Retailer_Id,
    chip: Number(row.Discontinue_Status) ? { text: 'Discontinued', tone: 'neutral' } : undefined,
    lines: [
      inOneLine(row.Retailer_Mobile, row.Customer_Name),
      trs(row.Territory_Name, row.Region_Name, row.State_Name),
    ],
  }),
  lineCount: 2,
  open: (row) => navTo(routes.RetailerDetails, { RetailerId: row.Retailer_Id }),
  add: { label: 'Add Retailer', open: () => navTo(routes.NewRetailer) },
}

export const complaintList: ListDescription<ComplaintRow> = {
  ...BY_MARKETING_TERRITORY,
  route: routes.NotifyConcernSummary,
  title: 'Complaints',
  noun: ['complaint', 'complaints'],
  searches: [{ label: 'Search by summary or product', members: ['Summary', 'Product_Name'] }],
  read: ({ territories }) => NotifyConsernDao.findAll(territories),
  line: (row) => ({
    title: row.Product_Name,
    number: row.Complaint_ID,
    chip: { text: row.Type, tone: 'info' },
    lines: [row.Summary, inOneLine(row.Date, row.Territory_Name)],
  }),
  lineCount: 2,
  open: (row) => navTo(routes.ViewNotifyConcern, { complaintId: row.Complaint_ID }),
  add: { label: 'Add Complaint', open: () => navTo(routes.NotifyConcern) },
}
