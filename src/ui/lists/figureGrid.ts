import type { Tone } from '../tone'

export interface FigureRow {
  display_Name: string
  /** What its tick box stands for. A row without one can't be ticked. */
  code?: string
  /** A small label beside the name. */
  mark?: { text: string; tone: Tone }
}

export interface FigureColumn<Row> {
  title: string
  text: (row: Row) => string
  /** A word among the figures is set smaller, to keep clear of its neighbour. */
  isWord?: boolean
  /** Nothing leaves the figure uncoloured. */
  tone?: (row: Row) => Tone | undefined
}
