import { askChoice } from './askChoice'

export const UNIT_NAMES = { CASES: 'Cases', KGLTR: 'KG / Ltr' }

export type Conversion = keyof typeof UNIT_NAMES

/** Cases, or kilograms and litres. Resolves with nothing when the user gave up. */
export const askUnit = (chosen?: Conversion) =>
  askChoice({
    title: 'Select Unit',
    choices: Object.entries(UNIT_NAMES).map(([key, text]) => ({ key, text })),
    chosen,
    missing: 'Please select any of the selection.',
  }) as Promise<Conversion | undefined>
