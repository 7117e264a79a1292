// The entries that stand alike in the side menu and on the home screen.
import {
  mdiCashCheck,
  mdiChartLine,
  mdiFileCertificateOutline,
  mdiStorefrontOutline,
} from '@quasar/extras/mdi-v7'
import { CollectionPlanHome } from '@/features/collection/routes'
import { Customers, Verified_UnVerified } from '@/features/customers/routes'
import { ForecastSummaryNew } from '@/features/forecast/routes'
import { opening, type Entry } from './entries'

export const customerPortfolio: Entry = {
  caption: 'Customer Portfolio',
  id: 'customerportfolio_menu',
  icon: mdiStorefrontOutline,
  ...opening(Customers, { data: 'Portfolio' }),
}

export const gstinVerification: Entry = {
  caption: 'GSTIN Verification',
  id: 'GstINVerficationID',
  icon: mdiFileCertificateOutline,
  ...opening(Verified_UnVerified),
}

export const collectionPlanning: Entry = {
  caption: 'Collection Planning',
  id: 'collection_menu',
  icon: mdiCashCheck,
  ...opening(CollectionPlanHome),
}

export const forecastPlanning: Entry = {
  caption: 'Forecast Planning',
  id: 'forecast_menu',
  icon: mdiChartLine,
  ...opening(ForecastSummaryNew),
}
