import { hasConnection } from '@/device/network'
import { settings } from '@/device/settings'
import { showAlert } from './feedback'
import { userData, userLevel } from './user'

const defaultThresholds = () => Object.freeze({ redbar: 85, yellowbar: 95, greenbar: 100 })

const OFFLINE_MODULES: Record<string, string[] | undefined> = { LT: ['TI'] }

export const Config = {
  ...settings,
  /** What the marketing forms tell the service about their sender. */
  isAppTemp: true,
  connectionTestTime: 30_000,
  ProductPerformanceRAGSettings: defaultThresholds(),
  LiquidityPerformanceRAGSettings: defaultThresholds(),
  PADRAGSettings: defaultThresholds(),
  DispatchPlanningRAGSettings: defaultThresholds(),

  isOnline: (): boolean => !Config.isApp || hasConnection(),

  /** Like `isOnline`, and tells the user when it is false. */
  isInternetAvailable(): boolean {
    if (Config.isOnline()) return true
    void showAlert('This Module requires internet. Please connect to the internet.')
    return false
  },

  /** True for the users who always work against the service. */
  isPartiallyOffline: (): boolean => userLevel() === 'All' || userLevel() === 'Zone',

  /** Whether an operation that has an on-device branch takes it for this user, connected or not. */
  worksFromDevice: (): boolean => Config.isApp && !Config.isPartiallyOffline(),

  isModuleOfflineAllowed: (module: string): boolean =>
    Config.isApp && !!OFFLINE_MODULES[module]?.includes(userData.value.Role),
}
