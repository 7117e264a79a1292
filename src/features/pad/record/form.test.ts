import { expect, test } from 'vitest'
import type { OpenedRecord } from '../PADDao'
import { createRecordForm } from './form'

test('a stored choice is found among those on offer, also where the service counts its codes', () => {
  const page = {
    Crop: [{ CROP_ID: 17, CROP_NAME: 'Tea' }],
    Product: [{ Product_Code: 3046, Product_Name: 'Ankrusan' }],
    CROP_ID: 17,
    Product_Code: 3046,
    Farmer_Information: [],
    Image: [],
  } as unknown as OpenedRecord
  const request = { Territory_Code: '1', Territory_Name: 'Nashik', Initiative_Name: 'Field Day' }
  const { entry, lists } = createRecordForm({ ...request, Request_Code: '7' }, page)
  const textOf = (choices: typeof lists.crops, chosen: string) =>
    choices.find(({ key }) => key === chosen)?.text
  expect([textOf(lists.crops, entry.CROP_ID), textOf(lists.products, entry.Product_Code)]).toEqual([
    'Tea',
    'Ankrusan',
  ])
})
