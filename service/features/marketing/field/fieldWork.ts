/*
 * Merges the handlers of all field work into one table keyed by path; a repeated path would take
 * the later entry.
 */
import { scheduler, tracker } from './activities'
import { campaigns } from './campaigns'
import { demos } from './demos'
import { events } from './events'
import { meetings } from './meetings'
import { pests } from './pests'
import { plans } from './plans'

export const fieldWork = {
  ...meetings,
  ...demos,
  ...events,
  ...pests,
  ...plans,
  ...tracker,
  ...scheduler,
  ...campaigns,
}
