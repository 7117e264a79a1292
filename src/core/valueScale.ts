import type { Level } from './roles'

const lakhs = {
  val: '100000',
  Text: 'Values In Lakhs',
  Text1: 'Nos in KG / L / Pcs',
  Text2: 'L',
  heatmapVal: '1',
  heatmapText: 'Qty in Kg/ L',
  AcreText: 'Value In Acres',
  AcreValue: '1',
  ForecastValue: '100000',
  ForecastValueText: 'Values In Lakhs',
  ForecastQty: '1',
  ForecastQtyText: 'Qty in Kg/ L',
}

const crores = {
  ...lakhs,
  val: '10000000',
  Text: 'Values In Crores',
  Text1: "Nos in Ton / KL / '000 Pcs",
  Text2: 'C',
  heatmapVal: '1000',
  heatmapText: 'Qty in Ton/ KL',
}

/** The divisors and captions of report figures, by level. Divisors are texts because requests carry them. */
export const dividerMapping: Record<Level, typeof lakhs> = {
  All: { ...crores, AcreText: 'Value In Thousand Acres', AcreValue: '1000' },
  Zone: crores,
  State: lakhs,
  Region: lakhs,
  Territory: lakhs,
  Depot: lakhs,
}
