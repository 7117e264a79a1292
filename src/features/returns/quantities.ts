import { toNumber, type Figure } from '@/core/money'

const digits = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 6, signDisplay: 'negative' })

/** "7.5 KG", with all the decimals that it has. */
export const formatExactQuantity = (quantity: Figure, unit?: string | null) =>
  `${digits.format(toNumber(quantity))} ${unit ?? ''}`.trim()
