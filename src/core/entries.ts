// What the user has entered and nobody has stored yet. He is asked before it is lost: once, and only then.
import { showBox } from './feedback'

export interface Entries {
  /** How the question begins: "This order isn't submitted." */
  unfinished: string
  /** Whether leaving would lose anything at the moment. */
  isFilled(): boolean
}

interface Held extends Entries {
  /** The names of the screens between which the entries go along. With none, they end with the screen. */
  flow: readonly string[]
}

interface Place {
  name: string
  path: string
}

const held = new Set<Held>()

/** Asks about them at every way out. Gives what ends that. */
export function holdEntries(entries: Entries, flow: readonly string[] = []) {
  const own = { unfinished: entries.unfinished, isFilled: () => entries.isFilled(), flow }
  held.add(own)
  return () => void held.delete(own)
}

/** The first screen of a flow holds the entries of one record, and loses them to another. The later ones only show more. */
const goesAlong = ({ flow }: Held, from: Place, to: Place) =>
  flow.includes(to.name) && (to.name !== from.name || to.path === from.path || to.name !== flow[0])

/** Of a screen with its dialogs, what was opened last names the question. */
export async function mayLeave(from: Place, to: Place) {
  const lost = [...held].filter(
    (entries) =>
      (!entries.flow.length || entries.flow.includes(from.name)) &&
      !goesAlong(entries, from, to) &&
      entries.isFilled(),
  )
  return !lost.length || askToLeave(lost.at(-1)!)
}

/** For who leaves the page itself: the sentences of all entries that end with it. */
export const unfinishedEntries = () =>
  [...held].filter((entries) => entries.isFilled()).map(({ unfinished }) => unfinished)

let question: Promise<boolean> | undefined

/** An impatient second press gets the answer to the first. */
export function askToLeave({ unfinished }: Entries): Promise<boolean> {
  question ??= showBox({ text: `${unfinished} Leave it?`, buttons: ['Stay', 'Leave'], destructive: 'Leave' })
    .then((pressed) => pressed === 'Leave')
    .finally(() => (question = undefined))
  return question
}

/** Tells by comparison whether anything was entered. `read` gives plain data. */
export function compareEntries(read: () => unknown) {
  let settled = JSON.stringify(read())
  return {
    /** Call it once the form is filled for the user, and after its entries are stored. */
    settle: () => void (settled = JSON.stringify(read())),
    isChanged: () => JSON.stringify(read()) !== settled,
  }
}
