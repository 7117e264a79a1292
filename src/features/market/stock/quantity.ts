import { formatNumber, KG_OR_L, type Figure } from '@/core/money'

export const quantityText = (figure: Figure | undefined, unit = KG_OR_L) =>
  figure == null ? '–' : `${formatNumber(figure)} ${unit}`
