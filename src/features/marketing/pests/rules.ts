import type { Optional } from '@/core/service'
import type { Findings } from './contract'

/** The worst first. */
export const SERIOUSNESS = ['High', 'Medium', 'Low'] as const

export const FIELDS = [1, 2, 3, 4, 5] as const
export const REQUIRED_FIELDS = 3

export const seriousnessOf = (field: (typeof FIELDS)[number]) => `FIELD${field}_SERIOUSNESS` as const

/** A report counts under its worst field. */
export const worstOf = (findings: Optional<Findings>) =>
  SERIOUSNESS.find((level) => FIELDS.some((field) => findings[seriousnessOf(field)] === level))

export const pestsOf = ({ WEEDS, INSECTS, DISEASES }: Optional<Findings>) =>
  [WEEDS, INSECTS, DISEASES].filter(Boolean)
