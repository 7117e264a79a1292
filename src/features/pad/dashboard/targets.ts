import type { Choice } from '@/ui/fields/choice'

const withoutZeros = (code: string | number) => String(code).replace(/^0+/, '')

/** Targets may name a territory by its code without the leading zeros, as a number. */
export function thoseWithTarget(
  territories: readonly Choice[],
  targets: readonly { Territory_Code: string | number }[],
) {
  const codes = new Set(targets.map(({ Territory_Code }) => withoutZeros(Territory_Code)))
  return territories.filter(({ key }) => codes.has(withoutZeros(key)))
}
