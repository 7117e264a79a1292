import type { Figure } from '@/core/money'

/** A tile's large figure. Like the small ones it is shown as it is given. */
export interface TileHeadline {
  figure: Figure | undefined
  /** Follows the figure without a blank. */
  unit?: string
  caption?: string
}

export interface TileFigure {
  label: string
  figure: Figure | undefined
  /** That of its bar in the tile's chart. */
  color?: 'blue' | 'yellow' | 'pink'
}
