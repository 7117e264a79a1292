import { exec } from '@/device/plugin'
import { reported } from './native'

const counted = (count: number, noun: string) => (count ? [`${count} ${noun}${count === 1 ? '' : 's'}`] : [])

/** What the device has yet to send: "2 requests and 1 photo"; empty when nothing waits. */
export async function describeWaiting() {
  const { requests, photos } = await reported(exec('TovaPlugin', 'countWaiting'))
  return [...counted(requests, 'request'), ...counted(photos, 'photo')].join(' and ')
}
