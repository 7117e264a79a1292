import type { Lob } from './types'

export const lobs: readonly Lob[] = [
  { id: '01', title: 'Crop Protection' },
  { id: '02', title: 'Plant Nutrition' },
  { id: '03', title: 'Institutional Business' },
  { id: '04', title: 'Exports' },
  { id: '05', title: 'Vessa' },
]

export const domesticLobs: readonly string[] = ['01', '02', '05']
export const ibexLobs: readonly string[] = ['03', '04']

/** The line that has depots of its own. */
export const vessaLob = '05'
