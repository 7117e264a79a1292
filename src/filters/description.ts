import type { Choice } from '@/ui/fields/choice'

/** One control of a filter dialog. `Follows` names the fields that its list depends on. */
export interface FilterField<Follows extends string = never> {
  id: string
  label: string
  /**
   * "single" always holds one of its choices, at first the first. "multiple" starts with none.
   * "fixed" holds all of them, and the user can't change that.
   */
  kind: 'single' | 'multiple' | 'fixed'
  /** Fields above it. When the choice in one of them changes, the list is made anew. */
  follows?: Follows[]
  offer: (chosen: Record<Follows, string[]>) => Choice[] | Promise<Choice[]>
  /** With nothing chosen it gives every key that it offers, in place of "NA". */
  widens?: boolean
  /** What its list says while it is empty. */
  empty?: string
}

/**
 * A filter's fields from top to bottom, each under its name in the selection.
 * It is called whenever the filter starts afresh, so it may read the user and the screen's request.
 */
export type FilterDescription<Name extends string> = () => Record<Name, FilterField<Name>>

/** Each member is a comma-joined list of keys, or "NA" for no restriction. */
export type FilterSelection<Name extends string> = Record<Name, string>
