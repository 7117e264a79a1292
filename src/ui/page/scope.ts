/** What a screen's figures are of. */
export interface Scope {
  period?: string
  /** Whose they are, and of which products. */
  area?: string | null
  unit?: string
}
