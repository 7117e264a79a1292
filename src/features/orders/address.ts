import type { ShippingDetail } from './contract'

export const addressText = ({ Address, City, PinCode }: ShippingDetail) => `${Address}, ${City} ${PinCode}`
