// The parts of the chart library that we draw with. Only `ChartCanvas` loads this, with the first chart.
import { BarChart, GaugeChart, type BarSeriesOption, type GaugeSeriesOption } from 'echarts/charts'
import { GridComponent, type GridComponentOption } from 'echarts/components'
import { use, type ComposeOption } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'

use([BarChart, GaugeChart, GridComponent, SVGRenderer])

export { init, type EChartsType } from 'echarts/core'
export type ChartOption = ComposeOption<BarSeriesOption | GaugeSeriesOption | GridComponentOption>
