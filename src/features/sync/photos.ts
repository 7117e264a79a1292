// The customers' photos that the service doesn't take. The list of requests leaves photos out.
import { computed } from 'vue'
import { outliveScreen } from '@/core/failures'
import { askBeforeLoss } from '@/core/feedback'
import { useLoader } from '@/core/loader'
import { unsent } from '@/core/unsent'
import * as LocalSyncDao from './LocalSyncDao'

async function offerDeletion({ TEMP_REQUEST_CODE, Customer_Name, TOVA_Remarks }: LocalSyncDao.FailedPhoto) {
  const question = `The service did not take the photo of ${Customer_Name}:\n\n${TOVA_Remarks}\n\nDelete it from this device?`
  if (await askBeforeLoss(question)) await LocalSyncDao.DeleteSyncRecord('CustomerProfile', TEMP_REQUEST_CODE)
}

/** After a run: each reason is told once. */
export async function tellPhotoFailures() {
  const untold = await LocalSyncDao.takePhotoFailures()
  const photos = untold.length ? await LocalSyncDao.getFailedPhotos() : []
  for (const photo of photos)
    if (untold.includes(photo.TEMP_REQUEST_CODE)) await offerDeletion(photo).catch(outliveScreen)
}

export function useFailedPhotos() {
  const { data, load } = useLoader(LocalSyncDao.getFailedPhotos)
  const isThere = ({ TEMP_REQUEST_CODE }: LocalSyncDao.FailedPhoto) =>
    unsent.value?.some(({ code }) => code === TEMP_REQUEST_CODE)
  return { failedPhotos: computed(() => data.value?.filter(isThere) ?? []), loadPhotos: load, offerDeletion }
}
