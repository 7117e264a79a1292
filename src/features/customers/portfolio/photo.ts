import { Config } from '@/core/Config'
import { showAlert, showDone, whileBusy } from '@/core/feedback'
import {
  checkGPS,
  getGeoLocation,
  getPictureFromCamera,
  sayNoPhotoWasTaken,
  startkGPSSettings,
} from '@/core/native'
import { userData } from '@/core/user'
import { UpdateCustomerProfile } from '../CustomerDao'

/** Takes the shop's photo and saves it with the phone's position. Resolves with its data URL once it is saved. */
export async function AddImageOffline(CustomerCode: string): Promise<string | void> {
  if ((await checkGPS()) === 'false') {
    await showAlert('GPS is disabled in your device. please enable it.')
    return startkGPSSettings()
  }

  const picture = await getPictureFromCamera()
  if (!picture) return sayNoPhotoWasTaken()

  const { latitude, longitude, timestamp } = await whileBusy(getGeoLocation)
  await UpdateCustomerProfile({
    CustomerCode,
    Longitude: longitude,
    Latitude: latitude,
    Timestamp: timestamp,
    ModifiedBy: userData.value.Employee_Code,
    Image: picture.split(';base64,')[1]!,
  })
  void showDone(Config.isApp ? 'Photo saved. It is sent with the next outbound sync.' : 'Photo saved.')
  return picture
}
