// The rows of the device's master tables. The online answers are made from the same rows, so the two agree.
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import type { StatementRow } from '@/features/customers/contract'
import type { Row } from '@/device/database/schema'
import type { CreditRow } from '@/device/sync/contract'
import {
  dateText,
  holderOf,
  ledgerOf,
  percent,
  standingOf,
  territorySalesOf,
  type Company,
  type Customer,
  type Depot,
  type Employee,
  type Material,
  type Standing,
  type Territory,
} from '../../company'
import { featureState, type Asker } from '../../server/handler'

/** By customer code: the shop's photo as base64, and the account statements that were asked for. */
export const customerFilesOf = featureState(() => ({
  photos: new Map<string, string>(),
  statements: new Map<string, StatementRow[]>(),
}))

/** Every fifth customer's limit is judged by his baseline. No approval changes that. */
export const baselineFlagOf = ({ code }: Customer) => (Number(code) % 5 === 0 ? '1' : '0')

/**
 * What creditRow measures the current limit against. Customer 1005 in an IB line has the flag, so
 * his limit is set against his baseline limit; 1006, or 1005 in a domestic line, is measured by
 * the annual plan.
 */
const limitBaseOf = (customer: Customer) =>
  IB_LOBS.includes(customer.lob) && baselineFlagOf(customer) === '1'
    ? customer.baselineCreditLimit
    : customer.annualPlan

/**
 * The credit columns, shared by the full customer row and Offline/GetCredit, so both send the same
 * figures under the same names. The caller passes the standing in, because customerRows needs it
 * for other columns as well and would otherwise have it worked out twice.
 */
export function creditRow(customer: Customer, standing: Standing): CreditRow {
  // Without a block, Blocked is 'N' and Allow_Blocked_Cust_For_New_Order is '0', so that '0' means
  // a ban on orders only together with Blocked 'Y'.
  return {
    Customer_Code: customer.code,
    Customer_OS: standing.outstanding,
    Customer_OD: standing.overdue,
    Customer_OSvOD_Pct: standing.overduePct,
    Overdue_Flag: standing.overdue > 0 ? 'Y' : 'N',
    OD_Aging_Days: standing.daysOverdue,
    Customer_Total_CL: customer.creditLimit,
    Customer_Used_CL: standing.usedCredit,
    Customer_UsedCL_Pct: standing.usedCreditPct,
    Current_Limit: customer.creditLimit,
    Current_Limit_Pct: percent(customer.creditLimit, limitBaseOf(customer)),
    Customer_Proposed_CL_Enhance_Till: customer.creditRaisedTill ? dateText(customer.creditRaisedTill) : '',
    Exposure_Max_CrLimit: customer.exposureLimit,
    Customer_AOPB: customer.annualPlan,
    Customer_YTDvAOPB_Pct: standing.planAchievedPct,
    Blocked: customer.block ? 'Y' : 'N',
    Reason_For_Block: customer.block?.reason ?? '',
    Allow_Blocked_Cust_For_New_Order: customer.block?.allowsNewOrders ? '1' : '0',
  }
}

/**
 * The depot is the customer's, the same on every address. customerRows puts the list into one
 * column as JSON text.
 */
export const shippingDetails = (customer: Customer) =>
  customer.shippingAddresses.map(({ code, street, city, pinCode }) => ({
    Shipping_Code: code,
    Address: street,
    City: city,
    PinCode: pinCode,
    Depot_Code: customer.depot.id,
    Depot_Name: customer.depot.title,
  }))

/** The lists of a customer's portfolio, newest first but for the overdue, and their totals. */
export function customerLists(company: Company, customer: Customer) {
  const standing = standingOf(company, customer)
  // Payments and orders come from the ledger, the overdue items and all totals from the standing.
  // toReversed makes a new array, which leaves the ledger's own order, oldest first, untouched.
  const { invoices, payments } = ledgerOf(company, customer)
  // An overdue entry carries the amount of the overdue item, not that of its invoice.
  // AccountSummary is an empty list until a statement has been stored for the customer.
  return {
    Overdue: standing.overdueItems.map(({ invoice, amount, daysOverdue }) => ({
      Invoice_Number: invoice.number,
      Invoice_Date: dateText(invoice.date),
      Due_Date: dateText(invoice.dueDate),
      Days_Overdue: daysOverdue,
      Amount: amount,
    })),
    Total_Overdue: standing.overdue,
    Payments: payments.toReversed().map(({ number, date, mode, amount }) => ({
      Payment_Number: number,
      Payment_Date: dateText(date),
      Mode: mode,
      Amount: amount,
    })),
    Total_Payment: standing.paid,
    Orders: invoices.toReversed().map(({ number, date, amount, lines }) => ({
      Invoice_Number: number,
      Invoice_Date: dateText(date),
      Amount: amount,
      details: lines.map(({ material, quantity, price, amount }) => ({
        Material_Name: material.name,
        Qty: quantity,
        Price: price,
        Amount: amount,
      })),
    })),
    Total_Order: standing.invoiced,
    AccountSummary: customerFilesOf(company).statements.get(customer.code) ?? [],
  }
}

/** Everybody reads portfolios online, and with the shops' photos a download would be more than a weak line carries. */
const ONLINE_ONLY = { Customer_Profile_Image: '', Overdue: '', Payments: '', Orders: '', AccountSummary: '' }

/** Gives the function that makes a customer's row. Use one for all customers of a reply: it looks at each territory once. */
export function customerRows(company: Company) {
  // Lives as long as the returned function and is never refreshed, so a function kept for later
  // replies would go on giving old sales and sellers.
  const known = new Map<Territory, Record<'domestic' | 'ibex', { sales: number; seller?: Employee }>>()
  function factsOf(territory: Territory) {
    // A customer's share is of what his own seller sells, which is the figure on that seller's dashboard.
    const businessOf = (role: string, lobs: readonly string[]) => ({
      sales: territorySalesOf(company, territory, lobs),
      seller: holderOf(company, role, territory.id),
    })
    // Both businesses are worked out when a territory is first met. For 300 customers in 3
    // territories that makes 6 sums of territory sales instead of 300.
    const facts = known.get(territory) ?? {
      domestic: businessOf('TI', DOMESTIC_LOBS),
      ibex: businessOf('TI_IBEX', IB_LOBS),
    }
    known.set(territory, facts)
    return facts
  }

  return (customer: Customer): Row<'CustomerMaster'> => {
    const { territory, depot, gstin } = customer
    const standing = standingOf(company, customer)
    // The customer's line decides whose sales count: with 80 sold by the domestic seller and 40 by
    // the IBEX one, an IB customer with 10 has a quarter of the 40, not an eighth of the 80.
    const { sales, seller } = factsOf(territory)[IB_LOBS.includes(customer.lob) ? 'ibex' : 'domestic']
    // The spreads stand last, so their values win over a column of the same name above.
    // ONLINE_ONLY blanks the photo and the lists, while Customer_Profile_Status still tells
    // whether there is a photo, with one letter either way.
    return {
      Customer_Name: customer.name,
      Territory_Code: territory.id,
      Depot_Code: depot.id,
      Depot_City: depot.city,
      IsActive: Number(customer.active),
      Lob_Code: customer.lob,
      Lob_Name: company.lobs.find(({ id }) => id === customer.lob)?.title ?? '',
      TI: seller?.name ?? '',
      City: customer.city,
      PinCode: customer.pinCode,
      gstNo: gstin?.number ?? 'NA',
      GST_S_Id: territory.state.gstCode,
      IsVerified: Number(!!gstin?.verified),
      VatNo: customer.vatNumber ?? '',
      PanNo: customer.pan,
      Customer_Mobile_No: customer.mobile,
      Customer_Classification: customer.classification,
      Customer_Type_Code: customer.type,
      Customer_DSO_Rating: standing.dsoRating,
      Dso_Days: standing.dso,
      Customer_Profile_Status: customerFilesOf(company).photos.has(customer.code) ? 'Y' : 'N',
      Territory_Total_Sales: sales,
      Customer_Sales: standing.salesYtd,
      Customer_Performance: percent(standing.salesYtd, sales),
      Customer_YTD: standing.salesYtd,
      Customer_LastFY_YTD: standing.salesLastFyYtd,
      Baseline_CL: customer.baselineCreditLimit,
      FlagToShowBaselineCL: baselineFlagOf(customer),
      ShippingDetails: JSON.stringify(shippingDetails(customer)),
      Total_Overdue: standing.overdue,
      Total_Payment: standing.paid,
      Total_Order: standing.invoiced,
      ...creditRow(customer, standing),
      ...ONLINE_ONLY,
    }
  }
}

/**
 * Leaves out the names of product and category, which productMasterRow adds.
 */
export const productRow = ({ code, name, lob, product }: Material) => ({
  Material_Code: code,
  Material_Name: name,
  Product_Code: product.code,
  LOB_Code: lob,
  PG_Code: product.group.code,
  PG_Name: product.group.name,
  PC_Code: product.category.code,
})

export const productMasterRow = (material: Material): Row<'ProductMaster'> => ({
  ...productRow(material),
  Product_Name: material.product.name,
  PC_Name: material.product.category.name,
})

/** Nothing where the depot doesn't supply the pack. */
export function priceRow(depot: Depot, { code }: Material): Row<'ProductPriceMaster'> | undefined {
  const Price = depot.prices.get(code)
  // Compared with undefined, because a price of 0 is falsy and would otherwise lose its row.
  return Price === undefined ? undefined : { Depot_Code: depot.id, Material_Code: code, Price }
}

/** Nothing where the depot has never stocked the pack. */
export function stockRow(depot: Depot, { code }: Material): Row<'ProductStock'> | undefined {
  const stock = depot.stock.get(code)
  // A stock record is an object, so it gives a row even when its quantities are all 0. Price is 0
  // for a pack that the depot stocks without a price, where priceRow gives no row at all.
  return (
    stock && {
      Depot_Code: depot.id,
      Material_Code: code,
      Near_Expiry: stock.nearExpiry,
      Current_Stock: stock.current,
      Transit_Stock: stock.transit,
      Pending_OS: stock.pending,
      Virtual_Depot_Code: depot.virtualId ?? 'NA',
      Virtual_Depot_Stock: stock.virtual,
      Price: depot.prices.get(code) ?? 0,
    }
  )
}

/**
 * Only targets in the user's own territories. The code goes out as a number here, 1002 for "1002",
 * while CustomerMaster sends the id as it is.
 */
export const padTargetRows = ({ company, user }: Asker): Row<'PADTargetMaster'>[] =>
  company.padTargets
    .filter(({ territory }) => user.territories.has(territory.id))
    .map(({ territory, initiative, product, crop, period }) => ({
      Territory_Code: Number(territory.id),
      Initiative_Name: initiative,
      Product: product.name,
      Crop: crop?.name ?? '',
      Start_Period: dateText(period.start),
      End_Period: dateText(period.end),
    }))

/**
 * One row for each pair of product and crop: a product with three crops gives three rows, one
 * without crops none. The user's lines don't narrow this list.
 */
export const cropProductRows = ({ products }: Company): Row<'CropProductMaster'>[] =>
  products.flatMap(({ name, crops }) => crops.map((crop) => ({ CROP_NAME: crop.name, Product: name })))
