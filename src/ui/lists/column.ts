export interface Column<Row> {
  /** The member shown, unless `text` or the slot of this name says otherwise. */
  key: string
  title: string
  text?: (row: Row) => string | number
  isFigure?: boolean
  /** Stands under the column. */
  total?: string
  /** Makes the heading a button that sorts by this: numbers by size, texts by the alphabet. */
  sortValue?: (row: Row) => string | number
}
