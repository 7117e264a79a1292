import { exec } from '@/device/plugin'
import type { Unsent } from '@/device/sync/outbound'
import { reported } from './native'

const counted = (count: number, noun: string) => (count ? [`${count} ${noun}${count === 1 ? '' : 's'}`] : [])

/** "2 requests and 1 photo"; empty when there are none. */
export function waitingText(unsent: readonly Unsent[]) {
  const photos = unsent.filter(({ table }) => table === 'CustomerProfile').length
  return [...counted(unsent.length - photos, 'request'), ...counted(photos, 'photo')].join(' and ')
}

/** What the device has yet to send; empty when nothing waits. */
export const describeWaiting = async () => waitingText(await reported(exec('TovaPlugin', 'unsent')))
