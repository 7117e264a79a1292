import { formatNumber, KG_OR_L, type Figure } from '@/core/money'

export const quantityText = (figure: Figure | null | undefined, unit: string | null | undefined) =>
  figure == null ? '–' : `${formatNumber(figure)} ${unit ?? KG_OR_L}`
