import { computed } from 'vue'
import { Config } from '@/core/Config'
import { onServiceReturn } from '@/core/connection'
import { useLoader } from '@/core/loader'
import { weigh, type DeviceCopy, type ServicePlan } from './whichPlan'

/**
 * What the service has, while a copy of the device is on show; `read` it as `UNASKED`. Call `ask` once the copy is there:
 * it blocks nothing, and `plan` stays empty until an answer has come.
 */
export function useServicePlan(copy: () => DeviceCopy | undefined, read: () => Promise<ServicePlan>) {
  const { data: plan, load, clear } = useLoader(read)
  function ask() {
    clear()
    if (copy() && Config.isOnline()) void load()
  }
  onServiceReturn(ask)

  /** Without a copy, nothing here speaks against it. */
  const mayChange = computed(() => {
    const shown = copy()
    return !shown || weigh(shown, { service: plan.value }).mayChange
  })
  return { plan, ask, mayChange }
}
