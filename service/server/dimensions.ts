// The ways in which the heat maps and the drill-down reports divide the company's figures.
import type { Customer, Material } from '../company'
import { refuse } from './handler'

export interface Named {
  code: string
  name: string
}

/** Gives what a customer's pack counts for. */
export type Dimension = (material: Material, customer: Customer) => Named

const named = ({ id, title }: { id: string; title: string }) => ({ code: id, name: title })

const DIMENSIONS = new Map<string, Dimension>([
  ['Zone', (_, { territory }) => named(territory.zone)],
  ['Region', (_, { territory }) => named(territory.region)],
  ['Territory', (_, { territory }) => named(territory)],
  ['Customer', (_, customer) => customer],
  ['Category', ({ product }) => product.category],
  ['Product', ({ product }) => product],
  ['SKU', (material) => material],
])

export const dimensionOf = (type: string) =>
  DIMENSIONS.get(type) ?? refuse(`There are no figures by ${type}.`)

export const byName = (a: Named, b: Named) => a.name.localeCompare(b.name)

/**
 * Keys for `figuresBy` and its like: one list of names for each combination of the dimensions, and always
 * the same list, so that several sums can be joined.
 */
export function keysBy(dimensions: Dimension[]) {
  const keys = new Map<string, Named[]>()
  return (material: Material, customer: Customer) => {
    const names = dimensions.map((dimension) => dimension(material, customer))
    const text = names.map(({ code }) => code).join('|')
    if (!keys.has(text)) keys.set(text, names)
    return keys.get(text)!
  }
}

/** "NA" and "All" are every category. */
export function inCategories(codes = 'NA') {
  const wanted = new Set(codes.split(','))
  return ({ product }: Material) => /^(NA|all)$/i.test(codes) || wanted.has(product.category.code)
}
