// The runs that bring data to the device. Each changes what the screens read in one step, or not at all.
import { SENT, masterTables, namesOf, outboundTables, type MasterTable } from '../database/schema'
import { sql } from '../database/sql'
import { tidyUp, type Store } from '../database/store'
import { NOT_SIGNED_IN, SIGNED_OUT, UNREADABLE, isRecord } from '../http'
import { CREDIT_COLUMNS, type OfflineService } from './contract'
import type { ShowProgress } from './runs'
import { reasonOf, type ServiceLink } from './serviceLink'
import { COMPLETED } from './status'

const STOCK_TABLES = ['ProductStock', 'ProductPriceMaster'] as const
const SMALL_TABLES = ['LocationMaster', 'ProductMaster', 'PADTargetMaster', 'CropProductMaster'] as const

type DataOf<Path extends keyof OfflineService> = OfflineService[Path]['reply']['Data']

const isListOfRecords = (list: unknown) => Array.isArray(list) && list.every(isRecord)

/** A reply that lacks one of its `lists` is a failure: taken as empty, it would wipe a table. */
async function download<Path extends keyof OfflineService>(
  { send, user }: ServiceLink,
  path: Path,
  lists: readonly (keyof DataOf<Path> & string)[],
  request?: Omit<OfflineService[Path]['request'], 'Employee_Code'>,
) {
  const reply = await send(path, { Employee_Code: user.Employee_Code, ...request })
  if (reply.Code === SIGNED_OUT) throw new Error(NOT_SIGNED_IN)
  if (reply.Code !== 200) throw new Error(reasonOf(reply))
  const { Data } = reply
  if (!isRecord(Data) || !lists.every((list) => isListOfRecords(Data[list]))) throw new Error(UNREADABLE)
  return Data as DataOf<Path>
}

/** Asks for the next page before it hands over the present one, so that the line and the disk work side by side. */
async function* customerPages(link: ServiceLink) {
  const pageAfter = (After: string) => download(link, 'Offline/GetCustomers', ['CustomerMaster'], { After })
  const ends = new Set<string>()
  for (let next: ReturnType<typeof pageAfter> | undefined = pageAfter(''); next;) {
    const page: DataOf<'Offline/GetCustomers'> = await next
    const last = page.CustomerMaster.at(-1)
    if (!(Number(page.Remaining) >= 0) || (page.Remaining > 0 && !last)) throw new Error(UNREADABLE)
    // A service that repeats a page would keep the run going for ever.
    if (last && ends.has(last.Customer_Code)) throw new Error(UNREADABLE)
    if (last) ends.add(last.Customer_Code)
    next = last && page.Remaining > 0 ? pageAfter(last.Customer_Code) : undefined
    // Nobody comes back for it when writing this page fails.
    void Promise.allSettled([next])
    yield page
  }
}

/** Of a customer's several rows the last one stays in the table: his active one. */
const activeLast = (customers: DataOf<'Offline/GetCustomers'>['CustomerMaster']) =>
  customers.toSorted((a, b) => Number(a.IsActive) - Number(b.IsActive))

export async function dailyRun(store: Store, link: ServiceLink, show: ShowProgress) {
  const everyTable = namesOf(masterTables)
  const atOnce = <Name extends MasterTable>(tables: readonly Name[], act: (table: Name) => void) =>
    store.transaction(() => tables.forEach(act))

  atOnce(everyTable, (table) => store.beginDraft(table))
  try {
    const masters = await download(link, 'Offline/GetMasters', SMALL_TABLES)
    atOnce(SMALL_TABLES, (table) => store.fillDraft(table, masters[table]))
    show(5, 100)
    const stock = await download(link, 'Offline/GetStock', STOCK_TABLES)
    atOnce(STOCK_TABLES, (table) => store.fillDraft(table, stock[table]))
    show(15, 100)

    let done = 0
    for await (const { CustomerMaster, Remaining } of customerPages(link)) {
      store.transaction(() => store.fillDraft('CustomerMaster', activeLast(CustomerMaster)))
      done += CustomerMaster.length
      show(15 + (80 * done) / (done + Number(Remaining)), 100)
    }

    store.transaction(() => {
      for (const table of everyTable) store.publishDraft(table)
      for (const table of namesOf(outboundTables)) store.delete(table, sql`Overall_Status = ${SENT}`)
    })
    tidyUp(() => store.shrink())
    return COMPLETED
  } finally {
    atOnce(everyTable, (table) => store.dropDraft(table))
  }
}

export async function hourlyRun(store: Store, link: ServiceLink, show: ShowProgress) {
  const stock = await download(link, 'Offline/GetStock', STOCK_TABLES)
  show(1, 3)
  const { Credit } = await download(link, 'Offline/GetCredit', ['Credit'])
  show(2, 3)
  store.transaction(() => {
    for (const table of STOCK_TABLES) {
      store.delete(table, sql`TRUE`)
      store.fill(table, stock[table])
    }
    for (const row of Credit) {
      const figures = Object.fromEntries(CREDIT_COLUMNS.map((column) => [column, row[column]]))
      store.update('CustomerMaster', figures, sql`Customer_Code = ${row.Customer_Code}`)
    }
  })
  return COMPLETED
}

export async function customerRun(store: Store, link: ServiceLink, Customer_Code: string) {
  const { CustomerMaster } = await download(link, 'Offline/GetCustomer', ['CustomerMaster'], {
    Customer_Code,
  })
  if (!CustomerMaster.length) throw new Error(UNREADABLE)
  store.transaction(() => store.fill('CustomerMaster', activeLast(CustomerMaster)))
}
