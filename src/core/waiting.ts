import { exec } from '@/device/plugin'
import { reported } from './native'

const counted = (count: number, noun: string) => (count ? [`${count} ${noun}${count === 1 ? '' : 's'}`] : [])

/** "2 requests and 1 photo"; empty when there are none. */
export const waitingText = ({ requests, photos }: { requests: number; photos: number }) =>
  [...counted(requests, 'request'), ...counted(photos, 'photo')].join(' and ')

/** What the device has yet to send; empty when nothing waits. */
export const describeWaiting = async () =>
  waitingText((await reported(exec('TovaPlugin', 'countWaiting'))).all)
