import { noteShift } from '@/core/shift'

/** The user goes on there: its first field is in sight and has the focus. */
export function leadTo(place: HTMLElement) {
  // What follows from other entries has no input, and is led to all the same.
  const field = place.querySelector<HTMLElement>('[role=checkbox], input, textarea, button') ?? place
  if (field === place) place.tabIndex = -1
  field.focus()
  field.scrollIntoView({ block: 'center' })
  noteShift()
}
