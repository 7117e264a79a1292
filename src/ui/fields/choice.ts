export interface Choice {
  key: string
  text: string
  /** What people also know it by. A list shows it beside the text, and searches both. */
  code?: string
  /** What helps to choose, as a depot's stock. It stands there too, but nobody searches for it. */
  fact?: string
}

/** A row without a name is known by its key. */
export const choicesOf = <Row>(rows: readonly Row[], key: keyof Row, text: keyof Row): Choice[] =>
  rows.map((row) => ({ key: String(row[key]), text: String(row[text] ?? row[key]) }))

/** Rows that share their name have a further fact of theirs behind it: the key, unless told otherwise. */
export function choicesToldApart<Row>(
  rows: readonly Row[],
  key: keyof Row,
  text: keyof Row,
  factOf: (row: Row) => string | undefined = (row) => String(row[key]),
): Choice[] {
  const choices = choicesOf(rows, key, text)
  const counts = new Map<string, number>()
  for (const { text } of choices) counts.set(text, (counts.get(text) ?? 0) + 1)
  return choices.map((choice, index) => {
    const fact = counts.get(choice.text)! > 1 && factOf(rows[index]!)
    return fact && fact !== choice.text ? { ...choice, text: `${choice.text} (${fact})` } : choice
  })
}

export const textChoices = (texts: readonly string[]): Choice[] => texts.map((text) => ({ key: text, text }))
