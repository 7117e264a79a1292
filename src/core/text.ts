/** Fills "{0}", "{1}" ... in one pass, so that a value is never read as a placeholder. The result is text, not markup. */
export function format(template: string, ...values: unknown[]) {
  return template.replace(/\{(\d+)\}/g, (placeholder, index) =>
    index < values.length ? String(values[index]) : placeholder,
  )
}

/** What every search field means by "contains": without regard to case, and the empty text is in everything. */
export const contains = (text: unknown, sought: string) =>
  String(text ?? '')
    .toLowerCase()
    .includes(sought.toLowerCase())
