/*
 * Answers the notification request with one notice of each kind or with none, depending on the
 * user's email, and offers the forecast notice separately.
 */
import type { CollectionService } from '@/features/collection/contract'
import type { Employee } from '../../company'
import { ok, type Handlers } from '../../server/handler'

const ONE_OF_EACH = {
  Forecast: {
    Status: 1,
    Msg_Type: '3',
    Msg: 'Your forecast for next month is overdue. Please submit it today.',
  },
  Collection: { Status: 1, Msg_Type: '2', Msg: 'Your collection plan is due in two days.' },
  LiqTracking: { Status: 1, Msg_Type: '1', Msg: 'Channel stock entry for this month is open.' },
}

export const hasNotices = ({ email }: Employee) => email.startsWith('notices@')

/**
 * Undefined for everyone else, so a caller can tell that nothing is forced.
 */
export const forcedNoticeOf = (user: Employee) => (hasNotices(user) ? ONE_OF_EACH.Forecast : undefined)

export const collection: Handlers<CollectionService> = {
  'CollectionPlan/GetNotificationAlert': {
    actor: 'empCode',
    isForInactive: true,
    // Users without notices get an empty object, not a refusal.
    answer: (_request, { user }) => ok(hasNotices(user) ? ONE_OF_EACH : {}),
  },
}
