/** Prints a figure beside its aim. Figures are never tests: a slow machine is no fault. */
export function report(what: string, figure: number, unit: string, aim?: string) {
  console.log(`${what.padEnd(72)} ${figure.toFixed(1).padStart(8)} ${unit}${aim ? `   (aim: ${aim})` : ''}`)
}

export const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN
