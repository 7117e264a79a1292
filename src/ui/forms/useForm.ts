import { computed, shallowReactive, shallowRef, type Ref } from 'vue'
import { compareEntries } from '@/core/entries'
import { requiredField, type FieldValue } from '@/core/validators'
import { problemIn, valueAt, type Check, type Field, type Section } from './description'
import { useMarks } from './marks'

function checkOf<Form>({ path, required, rules = [] }: Field<Form>): Check<Form> {
  const all = required ? [requiredField(required), ...rules] : rules
  return {
    path,
    problem: (form) => all.map((rule) => rule(valueAt(form, path) as FieldValue, form)).find(Boolean),
  }
}

const enabled = <Form>(fields: Field<Form>[]): Field<Form>[] =>
  fields
    .filter(({ disabled }) => !disabled)
    .flatMap((field) => (field.kind === 'rows' ? [field, ...enabled(field.fields.flat())] : field))

const checksOf = <Form>({ fields, checks = [] }: Section<Form>) => [
  ...enabled(fields).map(checkOf),
  ...checks,
]

/** The state of a form that `FormFields` draws. `describe` runs again whenever something that it reads changes. */
export function useForm<Form, Tab extends string = never>(
  record: Ref<Form>,
  describe: (form: Form) => Section<Form, Tab>[],
  /** What of it the user would miss. */
  entered: (form: Form) => unknown = (form) => form,
) {
  const sections = computed(() => describe(record.value))
  const tab = shallowRef<Tab | undefined>(sections.value[0]?.tab)
  /** The titles of the sections that the user has folded up. */
  const folded = shallowReactive(new Set<string | undefined>())
  const { marks, inputs, focus, passes } = useMarks()
  const entries = compareEntries(() => entered(record.value))

  /** Opens the tab, and each folded section in which a rule fails. */
  function reveal(faulty?: Tab) {
    tab.value = faulty
    const closed = sections.value.filter(({ title }) => folded.has(title))
    for (const section of closed) if (problemIn(checksOf(section), record.value)) folded.delete(section.title)
  }

  /** Runs the rules of one tab, or of the whole form, in their order, up to the first that fails. */
  async function doValidations(onlyTab?: Tab): Promise<boolean> {
    for (const section of sections.value.filter(({ tab }) => !onlyTab || tab === onlyTab)) {
      const isSound = await passes(
        checksOf(section),
        () => record.value,
        () => reveal(section.tab),
      )
      if (!isSound) return false
    }
    return true
  }

  /** Starts again on the first tab, with nothing marked or folded. */
  function reset(fresh: Form) {
    record.value = fresh
    marks.clear()
    folded.clear()
    tab.value = sections.value[0]?.tab
    entries.settle()
  }

  return { record, sections, tab, folded, marks, inputs, entries, doValidations, focus, reset }
}

export type FormState<Form, Tab extends string> = ReturnType<typeof useForm<Form, Tab>>
