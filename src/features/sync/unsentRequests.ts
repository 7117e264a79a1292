import { computed, reactive } from 'vue'
import { goOn } from '@/core/failures'
import { askBeforeLoss, showAlert, showDone } from '@/core/feedback'
import { useLoader } from '@/core/loader'
import { readUnsent } from '@/core/unsent'
import { namesOf, outboundTables, tables } from '@/device/database/schema'
import { isUnsent, sendingStateOf } from '@/device/sync/sendingState'
import { deleteInboundForecast } from '../forecast/ForecastDaoNew'
import type { OfflineRequest, RequestType } from './contract'
import * as LocalSyncDao from './LocalSyncDao'
import { useFailedPhotos } from './photos'
import { nameOf } from './requestNames'

const tableOf = (type: RequestType) =>
  namesOf(outboundTables).find((table) => tables[table].requestType === type)!

function deletionQuestion(request: OfflineRequest) {
  const { stage } = sendingStateOf(request)
  if (stage === 'unanswered')
    return `${nameOf(request)}: this request got no clear answer, so the service may have it. Deleting it here does not cancel it there. Delete it all the same?`
  const fate = stage === 'refused' ? 'was refused' : 'has not been sent'
  return `${nameOf(request)}: this request ${fate}, and exists only on this device. Delete it?`
}

/** What the service has isn't cancelled, and must not read so. */
function deletedText(request: OfflineRequest) {
  const state = sendingStateOf(request)
  if (state.stage !== 'sent') return 'Record deleted'
  return `Record deleted\n\n${state.requestCode || 'The request'} goes on. Only this list has forgotten it.`
}

export function useUnsentRequests() {
  const { data, load } = useLoader(LocalSyncDao.getSyncSummary)
  const isRead = computed(() => !!data.value)
  const list = computed({ get: () => data.value ?? [], set: (rows) => (data.value = rows) })

  const { loadPhotos, ...photos } = useFailedPhotos()

  async function loadSyncCustomerList() {
    await Promise.all([load(), loadPhotos()])
    await readUnsent()
  }

  /** While requests go out. No row moves. */
  async function followSending() {
    const present = await LocalSyncDao.getPresentStates()
    const now = new Map(present.map((row) => [row.TEMP_REQUEST_CODE, row]))
    data.value = data.value?.map((row) => now.get(row.TEMP_REQUEST_CODE) ?? row)
  }

  async function deleteSyncRequest(request: OfflineRequest) {
    if (isUnsent(sendingStateOf(request)) && !(await askBeforeLoss(deletionQuestion(request)))) return
    const others = () => list.value.filter((row) => row.TEMP_REQUEST_CODE !== request.TEMP_REQUEST_CODE)
    list.value = others()
    const table = tableOf(request.Request_Type)
    const reply = await LocalSyncDao.DeleteSyncRecord(table, request.TEMP_REQUEST_CODE).catch(goOn)
    if (reply?.Code === 200 && request.Request_Type === 'FC') await deleteInboundForecast(request)
    if (reply)
      void (reply.Code === 200 ? showDone(deletedText(request)) : showAlert('Problem in Deleting Record'))
    // It is still on the device, and will be sent.
    if (reply?.Code !== 200) list.value = [...others(), request]
  }

  return reactive({ ...photos, list, isRead, loadSyncCustomerList, followSending, deleteSyncRequest })
}
