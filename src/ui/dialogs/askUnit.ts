import { askChoice, type ChoiceQuestion } from './askChoice'

export const UNIT_NAMES = { CASES: 'Cases', KGLTR: 'KG / Ltr' }

export type Conversion = keyof typeof UNIT_NAMES

export interface UnitWording extends Pick<ChoiceQuestion, 'title' | 'missing' | 'listId'> {
  /** In the order in which they are offered. */
  names: Record<Conversion, string>
}

const SELECT_UNIT: UnitWording = {
  title: 'Select Unit',
  names: UNIT_NAMES,
  missing: 'Please select any of the selection.',
}

/** Cases, or kilograms and litres. Resolves with nothing when the user gave up. */
export const askUnit = (chosen?: Conversion, { names, ...wording } = SELECT_UNIT) =>
  askChoice({
    ...wording,
    choices: Object.entries(names).map(([key, text]) => ({ key, text })),
    chosen,
  }) as Promise<Conversion | undefined>
