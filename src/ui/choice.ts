export interface Choice {
  key: string
  text: string
}

export const choicesOf = <Row>(rows: readonly Row[], key: keyof Row, text: keyof Row): Choice[] =>
  rows.map((row) => ({ key: String(row[key]), text: String(row[text]) }))
