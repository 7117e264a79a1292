import type { Choice } from '@/ui/fields/choice'

/** The keys chosen in each field. A date is a list of one text, or empty. */
export type Chosen<Name extends string> = Record<Name, string[]>

/** A refusal is shown, and empties the field. Otherwise the fields named in `set` take these values. */
export type Verdict<Name extends string> = { refusal: string } | { set: Partial<Chosen<Name>> } | undefined

interface AnyField<Name extends string> {
  id: string
  label: string
  /** What is chosen at first, as far as it is offered. */
  start?: string[]
  /** Judges each change that the user makes in this field, which `chosen` already holds. */
  rule?: (chosen: Chosen<Name>) => Verdict<Name>
}

export interface ListField<Name extends string = never> extends AnyField<Name> {
  /**
   * "single" always holds one of its choices, for want of another the first. "optional" holds one or none, and so does
   * "undecided", whose list has no entry for none. "multiple" holds any number. "fixed" holds all of them, and the user
   * can't change that.
   */
  kind: 'single' | 'optional' | 'undecided' | 'multiple' | 'fixed'
  /** Fields above it. When the choice in one of them changes, the list is made anew. */
  follows?: Name[]
  /**
   * `changed` is the followed field that the user changed last. At the opening there is none. It is asked again at the first
   * opening of each day.
   */
  offer: (chosen: Chosen<Name>, changed?: string) => Choice[] | Promise<Choice[]>
  /** With nothing chosen it gives every key that it offers, in place of "NA". */
  widens?: boolean
  /** With nothing chosen it gives the empty text, in place of "NA": that is then none, and not all. */
  emptyIsNone?: boolean
  /** Decides how each newly made list begins. What was chosen before is then forgotten. */
  begin?: (offered: string[], changed?: string) => { chosen: string[]; isLocked: boolean }
  /** A member of the selection for which the dialog shows nothing. */
  isHidden?: boolean
  /** What its list says while it is empty. */
  empty?: string
}

export interface DayField<Name extends string = never> extends AnyField<Name> {
  kind: 'date'
}

/** One control of a filter dialog. `Name` names the fields that it reads or sets. */
export type FilterField<Name extends string = never> = ListField<Name> | DayField<Name>

/**
 * A filter's fields from top to bottom, each under its name in the selection.
 * It is called whenever the filter starts afresh, so it may read the user and the screen's request.
 */
export type FilterDescription<Name extends string> = () => Record<Name, FilterField<NoInfer<Name>>>

/** Each member is a comma-joined list of keys or a date, or "NA" for no restriction. */
export type FilterSelection<Name extends string> = Record<Name, string>

/** For a dialog that is more than the screen's filter. */
export interface FilterHeading {
  title: string
  /** What is settled already. It stands above the fields. */
  facts?: Record<string, string | undefined>
}
