/** What the figures are, and what their colours go by. */
export interface Legend {
  caption: string
  /** The colours follow this rule, and not the thresholds. */
  ownRule?: string
  /** Why some colours don't follow the thresholds. */
  note?: string
}
