import type { EnforcedModule, EnforcerReply } from '@/features/collection/contract'
import { showBox, type Box } from '@/core/feedback'

const RESHOW_INTERVAL = 10 * 60 * 1000
const REMIND = 'Remind Me Later'

const isForced = (notice: EnforcerReply) => Number(notice.Msg_Type) === 3

function boxOf(notice: EnforcerReply): Box {
  const box = { text: String(notice.Msg ?? ''), insistent: true }
  if (isForced(notice)) return { ...box, title: 'Force Action', icon: 'error', buttons: ['OK'] }
  if (Number(notice.Msg_Type) === 2)
    return { ...box, title: 'Alert', icon: 'warning', buttons: ['OK', REMIND] }
  return { ...box, title: 'Information', icon: 'information', buttons: ['OK', REMIND] }
}

const lastShown = new Map<EnforcedModule, { at: number; box: AbortController }>()

/** A forced action shows every time; any other notice once, and again after the interval. */
export function callEnforcer(module: EnforcedModule, notice: EnforcerReply, now = Date.now()) {
  const last = lastShown.get(module)
  if (last && !isForced(notice) && now - last.at <= RESHOW_INTERVAL) return

  last?.box.abort()
  const box = new AbortController()
  lastShown.set(module, { at: now, box })
  void showBox(boxOf(notice), box.signal)
}
