import { textChoices } from '@/ui/fields/choice'
import { addressText } from '../address'
import { getShippingDetailsByCustomerCode } from '../ShippingDao'
import { getFreightDetailsByCustomerCode, GetMasters } from './IBSalesOrderDao'
import type { TermChoices } from './orderForm'

/** What the form of a new order offers for this customer, and what the service knows of him. */
export async function readTerms(customerCode: string) {
  const [masters, freight, addresses] = await Promise.all([
    GetMasters(customerCode),
    getFreightDetailsByCustomerCode(customerCode),
    getShippingDetailsByCustomerCode(customerCode),
  ])
  const choices: TermChoices = {
    Freight: textChoices(freight),
    Payment_Terms: textChoices(masters.Payment_Terms),
    TermsShipment: textChoices(masters.TermsShipment),
    Shipping_Code: addresses.map((address) => ({ key: address.Shipping_Code, text: addressText(address) })),
  }
  return { choices, Customer_Name: masters.Customer_Name, Available_CL: masters.Available_CL }
}
