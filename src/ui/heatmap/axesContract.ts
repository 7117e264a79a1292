// What the requests and replies of all maps with chosen axes have in common.

/** What a map whose two axes the user chooses has on each. */
export interface Axes {
  X_Axis: string
  Y_Axis: string
}

export interface AxesRequest extends Axes {
  /** Calendar months. */
  From: number
  To: number
}

export interface AxisLabel {
  Id: string
  Title: string
}

export interface AxesPlace {
  X_Axis_Id: string
  Y_Axis_Id: string
}

export interface AxesPage<Cell> extends Axes {
  X_Axis_Labels: AxisLabel[]
  Y_Axis_Labels: AxisLabel[]
  /** A pair of labels without figures has none. */
  Cells: (Cell & AxesPlace)[]
}

/** What a press on a label adds to the map's request. */
export interface Drill {
  /** The axis of the pressed label. The list's rows are the items of the other. */
  Drill_type: keyof Axes
  /** The labels chosen on each axis, or "NA". */
  XArray: string
  YArray: string
}

export interface AxesRow extends AxesPlace {
  X_Axis_Name: string
  Y_Axis_Name: string
}
