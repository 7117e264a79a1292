import { formatNumber, type Figure } from '@/core/money'

export const quantityText = (figure: Figure | undefined, unit = 'kg/L') =>
  figure == null ? '–' : `${formatNumber(figure)} ${unit}`
