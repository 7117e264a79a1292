/*
 * Creates customers, either one from given facts or thousands of samples. Samples start with a
 * fixed set for the demonstration territory, go on with one per line and territory, and are then
 * spread at random until the wanted number is reached. All their draws come from one seeded
 * sequence, so one draw more, less or in another place changes every customer after it. A sample's
 * ledger is stored as a function, which does the work only when called.
 */
import { IB_LOBS } from '@/core/roles'
import { addDays } from './days'
import { createLedger } from './ledger'
import type { Balance } from './ledger'
import { firmName, mobileNumber, personName, streetAddress, unused } from './names'
import { depotFor } from './organisation'
import { createRandom, itemAt } from './random'
import type { Random } from './random'
import { createPan, gstinFor } from './taxNumbers'
import type { Address, Block, Company, CompanySize, Customer, NewCustomer, Territory } from './types'
import { realName } from './untidyNames'

/**
 * Totals that include the showcase customers.
 */
const customerCount = { whole: 10_000, small: 1670 }
const firstCode = 100_001
const lakh = 100_000

interface Kind {
  lob: string
  balance: Balance
  gstin: 'none' | 'unverified' | 'verified'
  block?: Block
}

/**
 * Shared by many kinds, so a customer gets a copy; otherwise changing one customer's block would
 * change the others'.
 */
const overdueBlock = { reason: 'Invoices overdue', allowsNewOrders: false }
const lenientBlock = { reason: 'Security cheque awaited', allowsNewOrders: true }

/** The demonstration territory has each of these in every line, so that every path can be shown there. */
const showcase: readonly Omit<Kind, 'lob'>[] = [
  { balance: 'current', gstin: 'verified' },
  { balance: 'settled', gstin: 'none' },
  { balance: 'advance', gstin: 'unverified' },
  { balance: 'overdue', gstin: 'verified' },
  { balance: 'overdue', gstin: 'unverified', block: overdueBlock },
  { balance: 'current', gstin: 'none', block: lenientBlock },
]

const lobMix = weighted<string>({ '01': 11, '02': 3, '03': 2, '04': 1, '05': 3 })
const balanceMix = weighted<Balance>({ current: 10, overdue: 6, settled: 2, advance: 2 })
const gstinMix = weighted<Kind['gstin']>({ verified: 7, unverified: 2, none: 1 })

/** What is not given starts empty or at zero, and so does the ledger. */
export function addCustomer(company: Company, facts: NewCustomer): Customer {
  // The given facts are spread last and win over the defaults. A credit limit of 1000 also becomes
  // the baseline and exposure limits, unless those are given themselves.
  const customer: Customer = {
    code: nextCode(company),
    depot: depotFor(facts.territory, facts.lob),
    active: true,
    appointedOn: company.today,
    contactPerson: '',
    mobile: '',
    street: '',
    city: facts.territory.title,
    pinCode: '',
    shippingAddresses: [],
    pan: '',
    classification: 'Bronze',
    type: 'Dealer',
    annualPlan: 0,
    creditDays: 30,
    creditLimit: 0,
    baselineCreditLimit: facts.creditLimit ?? 0,
    exposureLimit: facts.creditLimit ?? 0,
    ...facts,
  }
  company.customers.set(customer.code, customer)
  return customer
}

export function addSampleCustomers(company: Company, demoTerritory: Territory, size: CompanySize): void {
  const random = createRandom('customers')
  const territories = [...company.territories.values()]
  const materials = [...company.materials.values()]
  const ranges = new Map(company.lobs.map(({ id }) => [id, materials.filter(({ lob }) => lob === id)]))
  const pans = new Set<string>()
  const namesByTerritory = new Map<Territory, Set<string>>()

  function add(territory: Territory, kind: Kind) {
    const isCompany = IB_LOBS.includes(kind.lob)
    // Firm names need to differ only within a territory, PANs across the whole company.
    const names = namesByTerritory.get(territory) ?? new Set()
    namesByTerritory.set(territory, names)
    const name = unused(names, () => firmName(random, territory.zone.title, isCompany))
    const pan = unused(pans, () => createPan(random, name, isCompany))
    const customer = createCustomer(random, company, territory, kind, name, pan)
    company.customers.set(customer.code, customer)

    // Taken out now, so that a later change to the customer, such as a new annual plan, doesn't
    // alter the ledger when it is made.
    const { code, annualPlan, creditDays, depot } = customer
    const { today } = company
    const range = ranges.get(kind.lob) ?? []
    company.ledgers.set(code, () =>
      createLedger({
        customerCode: code,
        today,
        balance: kind.balance,
        annualPlan,
        creditDays,
        depot,
        range,
      }),
    )
  }

  // In the small company, customers beyond the first rounds all go to the demonstration region,
  // which stays well filled.
  const crowded =
    size === 'whole' ? territories : territories.filter(({ region }) => region === demoTerritory.region)
  for (const { id } of company.lobs) for (const kind of showcase) add(demoTerritory, { ...kind, lob: id })
  // `i` counts these rounds alone, while the size includes the showcase. With 5 lines and 300
  // territories, the small company has 30 showcase customers, 1500 from the first rounds and 140
  // more.
  for (let i = 0; company.customers.size < customerCount[size]; i++) {
    // The first rounds leave no territory without a customer of each line.
    const lob = company.lobs[Math.floor(i / territories.length)]?.id
    // Rounds 0 to 299 give each territory the first line, and round 300 begins the second line at
    // the first territory again, which relies on `itemAt` wrapping round. Once the lines run out,
    // `lob` is undefined and both territory and line are drawn.
    add(lob ? itemAt(territories, i) : random.pick(crowded), randomKind(random, lob))
  }
}

function randomKind(random: Random, lob = random.pick(lobMix)): Kind {
  const balance = random.pick(balanceMix)
  // Only overdue customers can be blocked, a quarter of them. For the others `random.chance` isn't
  // called, so the balance also decides how many draws are used.
  const blocked = balance === 'overdue' && random.chance(0.25)
  const block = blocked ? { ...overdueBlock, allowsNewOrders: random.chance(0.4) } : undefined
  return { lob, balance, gstin: random.pick(gstinMix), block }
}

function createCustomer(
  random: Random,
  company: Company,
  territory: Territory,
  kind: Kind,
  name: string,
  pan: string,
): Customer {
  const code = nextCode(company)
  const { gstCode } = territory.state
  const isCompany = IB_LOBS.includes(kind.lob)
  // Squaring the draw makes small plans common: 0.5 gives 4 + 14 = 18 lakh, in a range from 4 to
  // 60.
  const annualPlan = (isCompany ? random.int(30, 150) : 4 + Math.round(56 * random.next() ** 2)) * lakh
  // Rounded up to a multiple of 50,000: 18 lakh at 0.4 is 720,000 and becomes 750,000.
  const baselineCreditLimit = Math.ceil((annualPlan * random.between(0.3, 0.5)) / 50_000) * 50_000
  const isRaised = random.chance(0.08)
  const shop = createAddress(random, `${code}-1`, territory, isCompany ? 'Plot' : 'Shop')
  // With a baseline of 750,000, a raised limit is 900,000 and the exposure limit 1,125,000. Only a
  // raised limit has a day on which it ends.
  return {
    code,
    name: realName(code, name),
    lob: kind.lob,
    territory,
    depot: depotFor(territory, kind.lob),
    active: true,
    contactPerson: personName(random, territory.zone.title),
    mobile: mobileNumber(random),
    street: shop.street,
    city: shop.city,
    pinCode: shop.pinCode,
    shippingAddresses: random.chance(0.35)
      ? [shop, createAddress(random, `${code}-2`, territory, 'Godown')]
      : [shop],
    pan,
    gstin:
      kind.gstin === 'none'
        ? undefined
        : { number: gstinFor(gstCode, pan), verified: kind.gstin === 'verified' },
    vatNumber: random.chance(0.4) ? gstCode + random.digits(9) : undefined,
    classification: classificationOf(annualPlan),
    type: typeOf(kind.lob, annualPlan),
    block: kind.block && { ...kind.block },
    annualPlan,
    creditDays: random.pick([45, 60, 90]),
    creditLimit: baselineCreditLimit * (isRaised ? 1.2 : 1),
    baselineCreditLimit,
    creditRaisedTill: isRaised ? addDays(company.today, random.int(10, 90)) : undefined,
    exposureLimit: baselineCreditLimit * 1.5,
  }
}

function createAddress(random: Random, code: string, territory: Territory, building: string): Address {
  const pinCode = `${territory.pinPrefix}${random.int(101, 420)}`
  return { code, street: streetAddress(random, building), city: territory.title, pinCode }
}

function classificationOf(annualPlan: number): Customer['classification'] {
  // Tested from the top down, each limit belonging to the higher class: exactly 25 lakh is Gold,
  // 18 lakh is Silver.
  if (annualPlan >= 50 * lakh) return 'Platinum'
  if (annualPlan >= 25 * lakh) return 'Gold'
  return annualPlan >= 10 * lakh ? 'Silver' : 'Bronze'
}

function typeOf(lob: string, annualPlan: number): Customer['type'] {
  // For these two lines the size of the plan plays no part.
  if (lob === '03') return 'Institution'
  if (lob === '04') return 'Exporter'
  return annualPlan >= 20 * lakh ? 'Distributor' : 'Dealer'
}

/** Customers are made inactive, never removed, so the count gives a code that is free. */
function nextCode(company: Company) {
  // Two calls without adding a customer in between give the same code. After 10,000 customers the
  // next is 110001.
  return String(firstCode + company.customers.size)
}

function weighted<T extends string>(weights: Record<T, number>): T[] {
  // Repeats each value as often as its weight, so that an even pick from the list is a weighted
  // one. Weights must be whole numbers, as an array can't have a fractional length.
  return (Object.keys(weights) as T[]).flatMap((value) => Array<T>(weights[value]).fill(value))
}
