/** What a colour means. The class `tone-<tone>` gives an element `--tone` and `--tone-tint`. */
export type Tone = 'neutral' | 'info' | 'green' | 'amber' | 'red'
