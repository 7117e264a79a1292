export interface ListFigure<Row> {
  title: string
  text: (row: Row) => string
}

export interface ColouredListDescription<Row> {
  nameOf: (row: Row) => string
  /** The figure that gives a row its colour. It stands beside the name. */
  judged: ListFigure<Row>
  figures: readonly ListFigure<Row>[]
}

export interface ListContent<Row> {
  list: ColouredListDescription<Row>
  rows: readonly Row[]
  /** Stays in sight under the rows, whatever the toggler shows. */
  total?: Row
}
