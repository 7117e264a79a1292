// The crops of the two seasons, as the village and farmer forms edit them.
import { validateListArray } from '@/core/lists'
import { PLEASE_SELECT, type Offered, type Section } from '@/ui/forms/description'
import { rowsField } from '@/ui/forms/rows'
import type { NewCropRow, StoredCrop, UpdatedCropRow } from '../contract'
import { NOT_BELOW_ZERO } from '../fieldForms'

export interface CropRow extends UpdatedCropRow {
  Area_Name: string
}

export interface Seasons {
  khariff: CropRow[]
  rabi: CropRow[]
}

const SEASONS = [
  { list: 'khariff', name: 'Kharif', addedFrom: 1000 },
  { list: 'rabi', name: 'Rabi', addedFrom: 2000 },
] as const

/** What a form's rows carry beside crop, area and number. */
type Further = Pick<CropRow, 'cropId' | 'buttonVisiblity'>

export function blankSeasons(Area_Name: string, further: Further = {}): Seasons {
  const first = () => [{ ...further, Crop_Name: '', Area_Name, dataIndex: 0 }]
  return { khariff: first(), rabi: first() }
}

export const rowsOfStored = (crops: readonly StoredCrop[], further: Further): CropRow[] =>
  crops.map((crop, dataIndex) => ({
    ...crop,
    ...further,
    Area_Name: String(crop.Area_Name ?? ''),
    dataIndex,
  }))

export const asNewRows = (rows: readonly CropRow[]): NewCropRow[] =>
  rows.map(({ Crop_Name, Area_Name, ...rest }) => ({ ...rest, cropName: Crop_Name, areaInAcres: Area_Name }))

export function dropRowsWithoutCrop(form: Seasons) {
  for (const { list } of SEASONS) form[list] = validateListArray(form[list], 'Crop_Name', PLEASE_SELECT)
}

/** Gives the sections of both seasons, which end a form. Its row numbers never repeat while the screen lives. */
export function seasonSections(crops: () => Offered) {
  const counters = { khariff: 0, rabi: 0 }

  const sectionsOf = (form: Seasons, isUpdate: boolean, further: Further) =>
    SEASONS.map(({ list, name, addedFrom }): Section<Seasons, never> => ({
      title: `${name} Crops`,
      canFold: true,
      fields: [
        rowsField(form, list, {
          label: `${name} Crops`,
          noun: `${name} Crop`,
          distinct: 'Crop_Name',
          blank: () => ({
            ...further,
            Crop_Name: '',
            Area_Name: '0',
            dataIndex: (isUpdate ? addedFrom : 0) + ++counters[list],
          }),
          fields: () => [
            { kind: 'choice', path: 'Crop_Name', label: 'Crop', ...crops() },
            { kind: 'number', path: 'Area_Name', label: 'Area in Acres', number: NOT_BELOW_ZERO },
          ],
        }),
      ],
      checks: [{ path: list, problem: lackOfCrops }],
    }))

  // The compiler can't tell that a path into the seasons is one into every form that holds them.
  return <Form extends Seasons>(form: Form, isUpdate: boolean, further: Further = {}) =>
    sectionsOf(form, isUpdate, further) as unknown as Section<Form, never>[]
}

const lackOfCrops = ({ khariff, rabi }: Seasons) =>
  khariff.length || rabi.length ? undefined : 'One Crop Record is Mandatory for Any One Season'
