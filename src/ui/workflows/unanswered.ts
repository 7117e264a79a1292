import { mdiClockOutline } from '@quasar/extras/mdi-v7'

/** For a `NoticeBar` above what was sent. `reason` is why a later attempt has not settled it. */
export const unansweredNotice = (reason: string) => ({
  tone: 'amber' as const,
  icon: mdiClockOutline,
  title: 'Sent, with no answer yet',
  text: `${reason} It may have arrived, so it can't be changed. Send your requests again to settle it: it won't count twice.`,
})
