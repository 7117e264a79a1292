import { computed, reactive, shallowRef } from 'vue'
import { goOn } from '@/core/failures'
import { askBeforeLoss, showAlert } from '@/core/feedback'
import { useLoader } from '@/core/loader'
import { describeWaiting } from '@/core/waiting'
import { namesOf, outboundTables, tables } from '@/device/database/schema'
import { deleteInboundForecast } from '../forecast/ForecastDaoNew'
import type { OfflineRequest, RequestType } from './contract'
import * as LocalSyncDao from './LocalSyncDao'

const tableOf = (type: RequestType) =>
  namesOf(outboundTables).find((table) => tables[table].requestType === type)!

const MAY_HAVE_ARRIVED =
  'This request got no answer, so the service may have it. Deleting it here does not cancel it there. Delete it all the same?'

export function useUnsentRequests() {
  const { data, load } = useLoader(LocalSyncDao.getSyncSummary)
  const list = computed({ get: () => data.value ?? [], set: (rows) => (data.value = rows) })
  /** Empty when nothing waits, and absent until it is counted. */
  const waiting = shallowRef<string>()

  async function loadSyncCustomerList() {
    await load()
    waiting.value = await describeWaiting()
  }

  async function deleteSyncRequest(request: OfflineRequest) {
    if (request.Is_Unanswered && !(await askBeforeLoss(MAY_HAVE_ARRIVED))) return
    const others = () => list.value.filter((row) => row.TEMP_REQUEST_CODE !== request.TEMP_REQUEST_CODE)
    list.value = others()
    const table = tableOf(request.Request_Type)
    const reply = await LocalSyncDao.DeleteSyncRecord(table, request.TEMP_REQUEST_CODE).catch(goOn)
    if (reply?.Code === 200 && request.Request_Type === 'FC') await deleteInboundForecast(request)
    if (reply) void showAlert(reply.Code === 200 ? 'Record deleted' : 'Problem in Deleting Record')
    // It is still on the device, and will be sent.
    if (reply?.Code !== 200) list.value = [...others(), request]
    else waiting.value = await describeWaiting()
  }

  return reactive({ list, waiting, loadSyncCustomerList, deleteSyncRequest })
}
