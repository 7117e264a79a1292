import type { Lob } from './types'

export const lobs: readonly Lob[] = [
  { id: '01', title: 'Crop Protection' },
  { id: '02', title: 'Plant Nutrition' },
  { id: '03', title: 'Institutional Business' },
  { id: '04', title: 'Exports' },
  { id: '05', title: 'Vessa' },
]

/** The line that has depots of its own. */
export const vessaLob = '05'
