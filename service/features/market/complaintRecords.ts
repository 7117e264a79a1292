/*
 * Defines the kinds of complaint and seeds sample complaints from farmers' villages. Each sample
 * draws one nature, which brings its type and its summary along, and adds a product and a
 * complainant to the common head of a field record.
 */
import type { Product } from '../../company'
import { personName } from '../../company/names'
import type { FieldRecord } from '../marketing/field/records'
import { productsFor, seeded } from '../marketing/field/seeds'

const BRANDING = { id: '1', name: 'Branding' }
const PACKING = { id: '2', name: 'Packing' }
const PRODUCT = { id: '3', name: 'Product' }

export const TYPES = [BRANDING, PACKING, PRODUCT]

/**
 * Ids follow the position, from "11" to "19". New natures belong at the end, because one put in
 * between would shift the ids of those after it.
 */
export const NATURES = (
  [
    [BRANDING, 'Misprinted Label', 'artwork', 'The dose on the label cannot be read'],
    [BRANDING, 'Look-alike Pack', 'legal', 'A copy of our pack is sold in the market'],
    [BRANDING, 'Missing Leaflet', 'artwork', 'The packs came without their leaflet'],
    [PACKING, 'Leakage', 'packing', 'Several packs of one case were leaking'],
    [PACKING, 'Short Weight', 'packing', 'The packs hold less than they say'],
    [PACKING, 'Damaged Case', 'logistics', 'The cases arrived crushed and damp'],
    [PRODUCT, 'Poor Control', 'technical', 'No effect a week after the spray'],
    [PRODUCT, 'Crop Damage', 'technical', 'Leaves were scorched after the spray'],
    [PRODUCT, 'Caking or Sediment', 'quality', 'It does not mix well with water'],
  ] as const
).map(([type, name, desk, example], position) => ({
  id: String(11 + position),
  type,
  name,
  email: `${desk}@tova.example`,
  example,
}))

export interface Complaint extends FieldRecord {
  /**
   * Holds the entry itself and not its id, so the type and the desk are reached through it.
   */
  nature: (typeof NATURES)[number]
  product: Product
  complainant: string
  summary: string
  remarks: string
  photo: string
}

/**
 * The product is drawn from those that fit the record's author, and the complainant's name from
 * the zone of its place. The photo stays empty in samples.
 */
export const complaintsOf = seeded<Complaint>('CN', 0.25, ({ company, random, head, village }) => {
  const nature = random.pick(NATURES)
  return {
    ...head,
    nature,
    product: random.pick(productsFor(company, head.author)),
    complainant: `${personName(random, head.place.territory.zone.title)}, ${village.name}`,
    summary: nature.example,
    remarks: random.pick(['', 'A sample was collected', 'He asks for a replacement']),
    photo: '',
  }
})
