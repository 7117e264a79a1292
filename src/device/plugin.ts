// The phone's side, reached by service, action and argument list. A failed action rejects with its message.
import { takePhoto } from './camera'
import { download } from './downloads'
import { inWorker, isDatabaseInUse, saveRequest } from './database/client'
import { deviceId } from './facts'
import { saveFile } from './files'
import { mayLocate } from './position'
import { getPreference, setPreference } from './preferences'

/** Asked of the worker, the state of the runs is never older than a call that started one. */
const getSharedPrefCall = ({ key }: { key: string }) =>
  key === 'SyncStatus' && isDatabaseInUse() ? inWorker('syncStatus')() : getPreference(key)

async function exportDB() {
  saveFile('tova.sqlite', await inWorker('export')(), 'application/vnd.sqlite3')
  return 'The database has been saved to your downloads as tova.sqlite.'
}

const services = {
  Hello: {
    setSharedPrefCall: ({ key, value }: { key: string; value: string | object }) => setPreference(key, value),
    getSharedPrefCall,
    checkGPS: async () => String(await mayLocate()),
    openCamera: takePhoto,
    downloadFile: download,
    // There is no push service to register with.
    getDeviceData: async () => JSON.stringify({ reg_id: '', meid: await deviceId() }),
    resetData: inWorker('reset'),
    dbCallInsert: inWorker('insert'),
    syncCall: inWorker('daily'),
    hourlySyncCall: inWorker('hourly'),
    outboundSyncCall: inWorker('outbound'),
    customerSyncCall: inWorker('customer'),
    exportDB,
  },
  TovaPlugin: {
    dbCallSelect: inWorker('select'),
    dbCallDelete: inWorker('delete'),
    dbCallInsert: inWorker('insert'),
    dbCallSaveRequest: saveRequest,
    dbCallSaveDownload: inWorker('saveDownload'),
    nextRequestCode: inWorker('nextRequestCode'),
    unsent: inWorker('unsent'),
    stopOutbound: inWorker('stopOutbound'),
    takePhotoFailures: inWorker('takePhotoFailures'),
    exportDB,
  },
}

type Services = typeof services
type Action = (...args: never[]) => Promise<unknown>
type ActionOf<S extends keyof Services, A extends keyof Services[S]> = Extract<Services[S][A], Action>

export function exec<S extends keyof Services, A extends keyof Services[S]>(
  service: S,
  action: A,
  ...args: Parameters<ActionOf<S, A>>
) {
  return (services[service][action] as Action)(...args) as ReturnType<ActionOf<S, A>>
}
