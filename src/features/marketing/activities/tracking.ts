import { showAlert } from '@/core/feedback'
import { mayOpen, navTo } from '@/core/navigation'
import { NewActivityTracker } from '../routes'

export const goToAddNewActivity = () =>
  mayOpen(NewActivityTracker)
    ? navTo(NewActivityTracker)
    : showAlert('Only Brenvik Doctor can create activity')
