// What the heat map asks for at first, and the rules of its axes.
import { currentMonth } from '@/core/dates'
import { userData } from '@/core/user'
import { openingPlaces } from '@/filters/fields'
import { locationLevels, type AxisOption } from '@/ui/heatmap/axes'
import type { Axes } from '@/ui/heatmap/axesContract'
import type { PadMapSelection } from '../PADFilter'
import type { MapRequest, PcslType } from './contract'

/** Products and crops have no case size, so there is one unit for goods and one for land. */
const UNIT = 'KG / Ltr'
const QTY_TYPE = 'Acres'

export const firstMapRequest = (): MapRequest => ({
  Employee_Code: userData.value.Employee_Code,
  LOB: 'NA',
  ...openingPlaces(),
  From: 4,
  To: currentMonth(),
  Pad_From: 4,
  Pad_To: currentMonth(),
  Selected_Financial_Year: 'CFY',
  X_Axis: locationLevels()[0],
  Y_Axis: 'PRODUCT',
  Location: locationLevels()[0],
  Product_Type: 'PRODUCT',
  Product_Category: 'NA',
  Product: 'NA',
  Crop: 'NA',
  Initiative: 'NA',
  Initiative_Names: 'NA',
  PCSL_Type: 'PAD_VS_PAD_TARGET',
  Value_Type: 'QTY',
  Conversion: UNIT,
  QtyType: QTY_TYPE,
  isTotal: false,
})

export const filtered = (selection: PadMapSelection) => ({
  LOB: selection.lob,
  Zone: selection.Zone,
  State: selection.State,
  Region: selection.Region,
  Territory: selection.Territory,
  Product_Category: selection.productCategory,
  Product: selection.products,
  Crop: selection.crops,
  From: Number(selection.startDate),
  To: Number(selection.endDate),
  Pad_From: Number(selection.PADstartDate),
  Pad_To: Number(selection.PADendDate),
})

export const selectionOf = (request: MapRequest, initiatives: string): PadMapSelection => ({
  lob: request.LOB,
  Zone: request.Zone,
  State: request.State,
  Region: request.Region,
  Territory: request.Territory,
  productCategory: request.Product_Category,
  products: request.Product,
  crops: request.Crop,
  initiatives,
  startDate: String(request.From),
  endDate: String(request.To),
  PADstartDate: String(request.Pad_From),
  PADendDate: String(request.Pad_To),
})

export const AxisList: AxisOption[] = [
  { Id: 'LOCATION', Title: 'LOCATION' },
  { Id: 'PRODUCT', Title: 'PRODUCT/CROP' },
  { Id: 'MONTH', Title: 'MONTH' },
]

function optionOf(axisName: string) {
  if (/^(zone|region|territory)$/i.test(axisName)) return 'LOCATION'
  return axisName === 'CROP' ? 'PRODUCT' : axisName
}

export const optionsOf = ({ X_Axis, Y_Axis }: Axes) => ({
  X_Axis: optionOf(X_Axis),
  Y_Axis: optionOf(Y_Axis),
})

export const hasAxis = (axes: Axes, option: string) => Object.values(optionsOf(axes)).includes(option)

export function withAxisNames(request: MapRequest): MapRequest {
  const nameOf = (axisName: string) =>
    ({ LOCATION: request.Location, PRODUCT: request.Product_Type })[optionOf(axisName)] ?? axisName
  return { ...request, X_Axis: nameOf(request.X_Axis), Y_Axis: nameOf(request.Y_Axis) }
}

/** The market's acres are known for no single month. */
export const isMiByMonth = (axes: Axes, type: PcslType) =>
  type === 'PAD_VS_BRENVIK_MI' && hasAxis(axes, 'MONTH')
