import {
  mdiAccountCircleOutline,
  mdiAccountGroupOutline,
  mdiCartOutline,
  mdiCartPlus,
  mdiCashClock,
  mdiClipboardListOutline,
  mdiEarth,
  mdiEarthPlus,
  mdiFileCertificateOutline,
  mdiStorefrontOutline,
  mdiCellphoneCog,
  mdiSync,
} from '@quasar/extras/mdi-v7'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import { Customers, OverDueCustomerList, Verified_UnVerified } from '@/features/customers/routes'
import { SyncList } from '@/features/sync/routes'
import { NewIBSalesOrderSummary, NewSalesOrderSummary } from '@/features/orders/routes'
import { opening, type Group } from './entries'
import { Profile } from './routes'

/** The home screen, by subject: the start screens that the side menu leaves out, and the daily ones. */
export const launchers: Group[] = [
  {
    caption: 'Orders',
    icon: mdiCartOutline,
    entries: [
      {
        caption: 'Place New Order',
        icon: mdiCartPlus,
        lobs: DOMESTIC_LOBS,
        ...opening(Customers, { data: 'NewOrder' }),
      },
      {
        caption: 'Order Requests',
        icon: mdiClipboardListOutline,
        lobs: DOMESTIC_LOBS,
        ...opening(NewSalesOrderSummary),
      },
      {
        caption: 'New IB/EX Order',
        icon: mdiEarthPlus,
        lobs: IB_LOBS,
        ...opening(Customers, { data: 'IBSalesOrder' }),
      },
      { caption: 'IB/EX Order Requests', icon: mdiEarth, lobs: IB_LOBS, ...opening(NewIBSalesOrderSummary) },
    ],
  },
  {
    caption: 'Customers',
    icon: mdiAccountGroupOutline,
    entries: [
      {
        caption: 'Customer Portfolio',
        id: 'customerportfolio_menu',
        icon: mdiStorefrontOutline,
        ...opening(Customers, { data: 'Portfolio' }),
      },
      {
        caption: 'Overdue by Customer',
        id: 'customerportfolio_menu',
        icon: mdiCashClock,
        ...opening(OverDueCustomerList, { data: 'Portfolio' }),
      },
      {
        caption: 'GSTIN Verification',
        id: 'GstINVerficationID',
        icon: mdiFileCertificateOutline,
        ...opening(Verified_UnVerified),
      },
    ],
  },
  {
    caption: 'My Device',
    icon: mdiCellphoneCog,
    entries: [
      { caption: 'Sync & Download', icon: mdiSync, ...opening(SyncList) },
      { caption: 'My Profile', icon: mdiAccountCircleOutline, ...opening(Profile) },
    ],
  },
]
