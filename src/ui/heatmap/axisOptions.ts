export interface AxisOption {
  Id: string
  Title: string
  /** Options of one kind, like an option and itself, can't stand against each other. */
  kind?: string
}

/** The option on each axis. */
export interface ChosenAxes {
  X_Axis: string
  Y_Axis: string
}

export const otherAxis = (axis: keyof ChosenAxes) => (axis === 'X_Axis' ? 'Y_Axis' : 'X_Axis')

export function mayChoose(
  options: readonly AxisOption[],
  chosen: ChosenAxes,
  axis: keyof ChosenAxes,
  Id: string,
) {
  const kindOf = (wanted: string) => options.find((option) => option.Id === wanted)?.kind ?? wanted
  return kindOf(Id) !== kindOf(chosen[otherAxis(axis)])
}
