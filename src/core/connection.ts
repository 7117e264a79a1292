import { reactive, shallowRef } from 'vue'
import { fetchForm } from '@/device/http'
import { hasConnection, noteServiceReach, onConnectionChange } from '@/device/network'
import { Config } from './Config'
import { Log } from './log'
import { getSharedPref } from './native'
import { watchShown } from './whileShown'

/** What the connection indicator of every page frame shows. */
export const checkInternetConnection = reactive({ status: 'online' as 'online' | 'offline' })

/** Runs whenever the service has come back into reach, for what the screen on show could not load meanwhile. */
export const onServiceReturn = (load: () => unknown) => watchShown(returns, load)

const returns = shallowRef(0)
let isLost = false

/** Also after signing in again: until then the service refused every read. */
export const loadWhatFailed = () => void returns.value++

function noteReach(isReached: boolean) {
  if (isReached && isLost) loadWhatFailed()
  isLost = !isReached
}

async function ping(timeLimit = Config.connectionTestTime) {
  const signal = AbortSignal.timeout(timeLimit)
  const response = await fetchForm(
    `${Config.pingUrl}Offline/PingTest`,
    { var: '0123456789ab' },
    { signal },
  ).catch(Log.d)
  return !!response?.ok
}

/** At this moment: the indicator may not notice for two minutes that a signal carries nothing. */
export const isServiceInReach = () => ping(5000)

/** One check. A single lost ping means little in the field: only a lasting loss shows. */
export async function checkConnectionPing() {
  const startedAt = Date.now()
  const isReached = await ping()
  noteReach(isReached)
  await noteServiceReach(isReached)
  if (isReached) {
    Log.d(`Ping: ${Date.now() - startedAt} ms`)
    checkInternetConnection.status = 'online'
    return
  }
  const lostAt = Number(await getSharedPref('internetConnection'))
  if (lostAt && Date.now() - lostAt > Config.connectionTestTime) checkInternetConnection.status = 'offline'
}

export function startConnectionMonitor() {
  function followPhone() {
    checkInternetConnection.status = hasConnection() ? 'online' : 'offline'
    noteReach(hasConnection())
  }
  followPhone()
  onConnectionChange(followPhone)

  const checkAndArm = () =>
    checkConnectionPing().finally(() => setTimeout(checkAndArm, Config.connectionTestTime))
  void checkAndArm()
}
