// For unit tests: a stand-in for the page, so that what the user is told can be read.
import { installPresenter } from './feedback'
import { userData } from './user'
import { parseUserRecord, type UserRecord } from './userRecord'

/**
 * Answers every box with its main button, or with that at another place, and gives the list into which their texts
 * and the toasts go.
 */
export function recordFeedback(place = 0): string[] {
  const told: string[] = []
  installPresenter({
    box: async ({ text, buttons }) => (told.push(text), buttons[place]),
    toast: (text) => told.push(text),
    waiting: () => {},
  })
  return told
}

export function signInAs(user: Partial<UserRecord>) {
  const least = { Employee_Code: 'E1', Employee_Email: 'e1@tova.example', Role: 'TI' }
  userData.value = parseUserRecord(JSON.stringify({ ...least, ...user }))!
}
