import type { Field } from './description'

type RowOf<List> = List extends (infer Row extends object)[] ? Row : never

interface RowsDescription<Row> {
  label: string
  /** What one row is called. */
  noun: string
  blank: () => Row
  fields: (row: Row) => Field<Row>[]
  /** No two rows hold the same choice here: the second is emptied without a word. */
  distinct?: keyof Row & string
  /** After the user has deleted it. */
  onRemove?: (row: Row) => unknown
  disabled?: boolean
}

/** A list of the form whose rows the user adds, fills in and deletes. Their fields are checked with the form's. */
export function rowsField<Form, Path extends keyof Form & string>(
  form: Form,
  path: Path,
  { label, noun, blank, fields, distinct, onRemove, disabled }: RowsDescription<RowOf<Form[Path]>>,
): Field<Form> {
  type Row = RowOf<Form[Path]>
  const rows = form[path] as Row[]

  function emptyIfRepeated(row: Row, member: keyof Row) {
    if (rows.some((other) => other !== row && other[member] === row[member])) Reflect.set(row, member, '')
  }

  const inForm = (field: Field<Row>, row: Row, index: number) =>
    ({
      ...field,
      path: `${path}.${index}.${field.path}`,
      disabled: disabled || field.disabled,
      rules: field.rules?.map((rule) => (value: never) => rule(value, row)),
      refuses: (value: never) => field.refuses?.(value, row),
      onChange() {
        if (field.path === distinct) emptyIfRepeated(row, distinct)
        return field.onChange?.(row)
      },
    }) as unknown as Field<Form>

  return {
    kind: 'rows',
    path,
    label,
    noun,
    disabled,
    blank,
    fields: rows.map((row, index) => fields(row).map((field) => inForm(field, row, index))),
    remove(row: Row) {
      const index = rows.indexOf(row)
      if (index < 0) return
      rows.splice(index, 1)
      onRemove?.(row)
    },
  }
}
