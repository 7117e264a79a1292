/*
 * Checks the order in which a form's rules run and what a failure leaves behind: the message told,
 * the mark on the field, the tab opened and the cursor moved. Messages and cursor moves go into
 * one shared list, so a test can compare their sequence as well as their content. Each test builds
 * its own form on entries that pass unless it overrides them.
 */
import { beforeEach, expect, test } from 'vitest'
import { ref } from 'vue'
import { recordFeedback } from '@/core/testing'
import { isOnlyAlphabets, validPinCode } from '@/core/validators'
import type { Section } from './description'
import { useForm } from './useForm'

/**
 * Passes every rule as it stands: the blank partner counts for nothing while hasPartner is false,
 * because disabled fields are left out of the checks.
 */
const filled = () => ({ name: 'Asha', partner: '', hasPartner: false, home: { pin: '411001', city: 'Pune' } })
type Person = ReturnType<typeof filled>

const describePerson = ({ hasPartner }: Person): Section<Person, 'who' | 'where'>[] => [
  {
    tab: 'who',
    fields: [
      {
        kind: 'text',
        keyboard: 'words',
        path: 'name',
        label: 'Name',
        required: 'No name',
        rules: [isOnlyAlphabets('Odd name')],
      },
      {
        kind: 'text',
        keyboard: 'words',
        path: 'partner',
        label: 'Partner',
        required: 'No partner',
        disabled: !hasPartner,
      },
    ],
  },
  {
    tab: 'where',
    fields: [
      { kind: 'text', keyboard: 'digits', path: 'home.pin', label: 'PIN', rules: [validPinCode('Odd PIN')] },
      { kind: 'text', keyboard: 'words', path: 'home.city', label: 'City', required: 'No city' },
    ],
    checks: [{ problem: ({ name, home }) => (name === home.city ? 'Name and city agree' : undefined) }],
  },
]

let told: string[]
beforeEach(() => void (told = recordFeedback()))

/**
 * The spread is shallow, so a test that overrides home must give both its PIN and its city.
 */
function formOf(entries: Partial<Person>) {
  const form = useForm(ref({ ...filled(), ...entries }), describePerson)
  // Stands in for the drawn inputs. The tab is read only when the cursor arrives, which shows that
  // the tab was opened first.
  for (const path of ['name', 'partner', 'home.pin', 'home.city'])
    form.inputs.set(path, () => told.push(`cursor in ${path} of ${form.tab.value}`))
  return form
}

// Each case holds the changed entries, the expected events in order, and the marked paths. In the
// second, the bad PIN and the blank city go untold because the run ends at the name. The last
// fails a check without a path, so there is nothing to mark or lead to.
test.each<[Partial<Person>, string[], string[]]>([
  [{}, [], []],
  [{ name: '', home: { pin: '1', city: '' } }, ['No name', 'cursor in name of who'], ['name']],
  [{ name: 'R2' }, ['Odd name', 'cursor in name of who'], ['name']],
  [{ hasPartner: true }, ['No partner', 'cursor in partner of who'], ['partner']],
  [{ home: { pin: '1', city: '' } }, ['Odd PIN', 'cursor in home.pin of where'], ['home.pin']],
  [{ name: 'Pune' }, ['Name and city agree'], []],
])('the first failing rule is told, marked and led to: %o', async (entries, events, marked) => {
  const form = formOf(entries)
  expect(await form.doValidations()).toBe(!events.length)
  expect(told).toEqual(events)
  expect([...form.marks.keys()]).toEqual(marked)
})

// The second run stops at the name and never reaches the PIN again, so the older mark stays and
// comes first. The third runs to the end and clears both.
test('a mark goes when its rule passes, and stays while the run ends before it', async () => {
  const form = formOf({ home: { pin: '1', city: 'Pune' } })
  await form.doValidations()
  form.record.value.name = ''
  await form.doValidations()
  expect([...form.marks.keys()]).toEqual(['home.pin', 'name'])

  form.record.value = filled()
  expect(await form.doValidations()).toBe(true)
  expect(form.marks.size).toBe(0)
})

// A mark is a function that works out its message when called, so the text disappears here without
// another validation.
test('a mark falls silent once another entry has put its field right', async () => {
  const record = ref({ weeds: '', insects: '' })
  const form = useForm(record, () => [
    {
      fields: [],
      checks: [
        { path: 'weeds', problem: ({ weeds, insects }) => (weeds || insects ? undefined : 'No pest') },
      ],
    },
  ])
  await form.doValidations()
  const message = () => form.marks.get('weeds')?.()
  expect(message()).toBe('No pest')
  record.value.insects = 'Mealybug'
  expect(message()).toBeUndefined()
})

test('one tab is checked by itself', async () => {
  const form = formOf({ home: { pin: '1', city: '' } })
  expect(await form.doValidations('who')).toBe(true)
  expect(await form.doValidations('where')).toBe(false)
})
