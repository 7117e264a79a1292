export interface Choice {
  key: string
  text: string
}

export const choicesOf = <Row>(rows: readonly Row[], key: keyof Row, text: keyof Row): Choice[] =>
  rows.map((row) => ({ key: String(row[key]), text: String(row[text]) }))

export const textChoices = (texts: readonly string[]): Choice[] => texts.map((text) => ({ key: text, text }))
