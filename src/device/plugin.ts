// The phone's side, reached by service, action and argument list. A failed action rejects with its message.
import { takePhoto } from './camera'
import { download } from './downloads'
import { deviceId } from './facts'
import { mayLocate } from './position'
import { getPreference, setPreference } from './preferences'

const services = {
  Hello: {
    setSharedPrefCall: ({ key, value }: { key: string; value: string | object }) => setPreference(key, value),
    getSharedPrefCall: ({ key }: { key: string }) => getPreference(key),
    checkGPS: async () => String(await mayLocate()),
    openCamera: takePhoto,
    downloadFile: download,
    // There is no push service to register with.
    getDeviceData: async () => JSON.stringify({ reg_id: '', meid: await deviceId() }),
    resetData: () => setPreference('SyncStatus', ''),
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
