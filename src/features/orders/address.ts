import type { ShippingDetail } from './contract'

export const addressText = ({
  Address,
  City,
  PinCode,
}: Pick<ShippingDetail, 'Address' | 'City' | 'PinCode'>) =>
  [Address, [City, PinCode].filter(Boolean).join(' ')].filter(Boolean).join(', ')
