import { showAlert, showDone } from '@/core/feedback'
import { serviceClient, type Draft } from '@/core/service'
import type { CropService, NewCrop } from './contract'

const { read, create } = serviceClient<CropService>()

export const getCrops = async () => (await read('Village/GetCrop', {}, { Crop: 'rows' })).Data.Crop

/** Resolves with whether the crop is new. The user has been told either way. */
export async function addCrop(crop: NewCrop, draft: Draft) {
  const { Code } = await create('Village/AddNewCrop', crop, draft, { accept: [301] })
  void (Code === 200 ? showDone('New Crop Created') : showAlert('Crop is Already Exist'))
  return Code === 200
}
