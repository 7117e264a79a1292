export interface Choice {
  key: string
  text: string
  /** What people also know it by. A list shows it beside the text, and searches both. */
  code?: string
}

/** A row without a name is known by its key. */
export const choicesOf = <Row>(rows: readonly Row[], key: keyof Row, text: keyof Row): Choice[] =>
  rows.map((row) => ({ key: String(row[key]), text: String(row[text] ?? row[key]) }))

export const textChoices = (texts: readonly string[]): Choice[] => texts.map((text) => ({ key: text, text }))
