/*
 * Runs a list field inside a real form, since its rows' rules, marks and paths only come together
 * there. Each test gets a fresh form with one list of crops, then validates it, calls a row's
 * change handler, or removes a row, and looks at the list or the marks.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { recordFeedback } from '@/core/testing'
import { textChoices } from '../fields/choice'
import type { Field, Section } from './description'
import { rowsField } from './rows'
import { useForm } from './useForm'

interface Farm {
  crops: { crop: string; acres: string }[]
}

const cropFields = (): Field<Farm['crops'][number]>[] => [
  { kind: 'choice', path: 'crop', label: 'Crop', choices: textChoices(['Gram', 'Tea']) },
  {
    kind: 'text',
    keyboard: 'digits',
    path: 'acres',
    label: 'Acres',
    rules: [(acres, { crop }) => (acres ? undefined : `No acres of ${crop}`)],
  },
]

const describeFarm = (farm: Farm): Section<Farm, never>[] => [
  {
    fields: [
      rowsField(farm, 'crops', {
        label: 'Crops',
        noun: 'Crop',
        distinct: 'crop',
        blank: () => ({ crop: '', acres: '' }),
        fields: cropFields,
      }),
    ],
  },
]

/**
 * Takes the crops back from the record, not from the argument, so that a test changes the same
 * reactive list on which the field's handlers work.
 */
function formOf(...crops: [crop: string, acres: string][]) {
  const form = useForm(ref({ crops: crops.map(([crop, acres]) => ({ crop, acres })) }), describeFarm)
  const [rows] = form.sections.value[0]!.fields
  if (rows?.kind !== 'rows') throw new Error('No rows')
  return { form, rows, crops: form.record.value.crops }
}

test('a row’s rule sees its own row, and marks its own field', async () => {
  const told = recordFeedback()
  const { form } = formOf(['Gram', '2'], ['Tea', ''])
  expect(await form.doValidations()).toBe(false)
  expect([told, [...form.marks.keys()]]).toEqual([['No acres of Tea'], ['crops.1.acres']])
})

// Assigning the crop runs no handler, so the test calls it as an input would. Row 0 finds Tea in
// row 1 and empties itself.
test('a repeated choice is emptied in the changed row alone', () => {
  const { form, rows, crops } = formOf(['Gram', '2'], ['Tea', '3'])
  crops[0]!.crop = 'Tea'
  rows.fields[0]![0]!.onChange!(form.record.value)
  expect(crops.map(({ crop }) => crop)).toEqual(['', 'Tea'])
})

// The second call no longer finds the row. Without that check, an index of -1 would make splice
// take the last row, the one with 3 acres.
test('deleting a row twice takes no neighbour along', () => {
  const { rows, crops } = formOf(['Gram', '1'], ['', '2'], ['', '3'])
  const row = crops[1]!
  rows.remove(row)
  rows.remove(row)
  expect(crops.map(({ acres }) => acres)).toEqual(['1', '3'])
})
