import { expect, it } from 'vitest'
import { firstOnTop } from './series'

it('reverses series of unequal length without moving a bar to another label, or touching the original', () => {
  const april = { label: 'April', y: 1 }
  const may = { label: 'May', y: 2 }
  const chart = { data: [{ dataPoints: [{ y: 5 }] }, { dataPoints: [april, may] }] }
  expect(firstOnTop(chart).data.map(({ dataPoints }) => dataPoints)).toEqual([
    [
      { label: 'May', y: NaN },
      { label: 'April', y: 5 },
    ],
    [may, april],
  ])
  expect(chart.data[1]?.dataPoints).toEqual([april, may])
})
