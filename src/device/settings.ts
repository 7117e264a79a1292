// Read on the page only: relative addresses are meant from the page, which a worker doesn't know.
const baseUrl = (setting: string) =>
  new URL(setting.endsWith('/') ? setting : `${setting}/`, globalThis.location?.href ?? 'http://localhost/')
    .href

const {
  VITE_SERVICE_URL,
  VITE_IB_SERVICE_URL,
  VITE_PING_URL,
  VITE_OVERDUE_CATEGORY,
  VITE_IS_APP,
  VITE_VERSION,
} = import.meta.env

/** The deployment's settings (see `.env`). Every base URL is absolute and ends in "/". */
export const settings = {
  serviceUrl: baseUrl(VITE_SERVICE_URL),
  ibServiceUrl: baseUrl(VITE_IB_SERVICE_URL || VITE_SERVICE_URL),
  pingUrl: baseUrl(VITE_PING_URL || VITE_SERVICE_URL),
  /** The product category that a customer with an overdue amount may not order. */
  overdueAmountCategory: String(VITE_OVERDUE_CATEGORY),
  /** The phone's side (database, downloads, a stored application) is there. Without it everything goes to the service. */
  isApp: VITE_IS_APP !== 'false',
  version: String(VITE_VERSION),
}
