import { showAlert } from '@/core/feedback'

export const tellSubmitUnanswered = () =>
  showAlert(
    'No answer came from the service. The order may have arrived all the same: please look at the request list before sending it again.',
  )
