import { showAlert } from '@/core/feedback'

/** Why a button can't be pressed yet, or no more. It looks disabled, and a press is answered by this. */
export type Obstacle = string | false

export function holdBack(
  press: Event,
  obstacle: Obstacle | undefined,
  answer: (obstacle: string) => unknown = showAlert,
) {
  if (!obstacle) return
  press.stopImmediatePropagation()
  press.preventDefault()
  void answer(obstacle)
}
