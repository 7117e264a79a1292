import { computed, nextTick, shallowReactive, shallowRef, type Ref } from 'vue'
import { compareEntries } from '@/core/entries'
import { showAlert } from '@/core/feedback'
import { requiredField, type FieldValue } from '@/core/validators'
import { valueAt, type Check, type Field, type Section } from './description'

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
  /** The message of each field in error, by its path. */
  const marks = shallowReactive(new Map<string, string>())
  /** How to put the cursor into each field that is on show, by its path. */
  const inputs = new Map<string, () => void>()
  const entries = compareEntries(() => entered(record.value))

  async function focus(path: Field<Form>['path']) {
    await nextTick()
    inputs.get(path)?.()
  }

  /**
   * Runs the rules of one tab, or of the whole form, in their order. The first that fails ends the run:
   * its message is shown, then its tab is opened with the cursor in its field.
   */
  async function doValidations(onlyTab?: Tab): Promise<boolean> {
    for (const section of sections.value.filter(({ tab }) => !onlyTab || tab === onlyTab)) {
      for (const { path, problem } of checksOf(section)) {
        const message = problem(record.value)
        if (path) marks.delete(path)
        if (!message) continue
        if (path) marks.set(path, message)
        await showAlert(message)
        tab.value = section.tab
        if (path) await focus(path)
        return false
      }
    }
    return true
  }

  /** Starts again on the first tab, with nothing marked. */
  function reset(fresh: Form) {
    record.value = fresh
    marks.clear()
    tab.value = sections.value[0]?.tab
    entries.settle()
  }

  return { record, sections, tab, marks, inputs, entries, doValidations, focus, reset }
}

export type FormState<Form, Tab extends string> = ReturnType<typeof useForm<Form, Tab>>
