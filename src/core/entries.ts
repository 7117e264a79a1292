// What the user has entered and nobody has stored yet. He is asked before it is lost: once, and only then.
import { showBox } from './feedback'

export interface Entries {
  /** How the question begins: "This order isn't submitted." */
  unfinished: string
  /** In the place of the usual question. */
  question?: string
  /** Whether leaving would lose anything at the moment. */
  isFilled(): boolean
}

/**
 * The names of the screens between which the entries go along. With none, they end with the screen; those of a form
 * that keeps them go along everywhere, and end with the page.
 */
type Flow = readonly string[] | 'every screen'

interface Held extends Entries {
  flow: Flow
}

const held = new Set<Held>()

/** Asks about them at every way out. Gives what ends that. */
export function holdEntries(entries: Entries, flow: Flow = []) {
  const own = { ...entries, isFilled: () => entries.isFilled(), flow }
  held.add(own)
  return () => void held.delete(own)
}

/**
 * The first screen of a flow holds the entries of one record, and loses them when it is opened anew, also under the same
 * address: another step of the history may be another record's. The later ones only show more.
 */
function areLost({ flow }: Held, from: string, way: readonly string[]) {
  if (flow === 'every screen') return false
  if (!flow.length) return true
  if (!flow.includes(from)) return false
  const isAnew = from === flow[0] && way.at(-1) === from
  return isAnew || way.some((name) => !flow.includes(name))
}

/**
 * Of a screen with its dialogs, what was opened last names the question. `way` ends with the screen that is opened, after
 * those that several steps at once lead past: beyond another screen the same flow is of another record.
 */
export async function mayLeave(from: string, way: readonly string[]) {
  const lost = [...held].filter((entries) => areLost(entries, from, way) && entries.isFilled())
  return !lost.length || askToLeave(lost.at(-1)!)
}

/** For who leaves the page itself: the sentences of all entries that end with it. */
export const unfinishedEntries = () =>
  [...held].filter((entries) => entries.isFilled()).map(({ unfinished }) => unfinished)

function warn(event: BeforeUnloadEvent) {
  event.preventDefault()
  event.returnValue = 'Your work will be lost.'
}

export const warnAtLeaving = () => addEventListener('beforeunload', warn)
export const stopWarningAtLeaving = () => removeEventListener('beforeunload', warn)

/** True once the user has agreed. He may put it off if he would lose something. */
export async function askToRestart(title: string, reason: string) {
  const unfinished = unfinishedEntries()
  const loss = unfinished.length ? `\n\n${unfinished.join(' ')} Restarting loses it.` : ''
  const pressed = await showBox({
    title,
    icon: 'information',
    text: reason + loss,
    buttons: loss ? ['Later', 'Restart'] : ['Restart'],
    destructive: loss && 'Restart',
    insistent: true,
  })
  if (pressed !== 'Restart') return false
  stopWarningAtLeaving()
  return true
}

let asked: Promise<boolean> | undefined

/** An impatient second press gets the answer to the first. */
export function askToLeave({
  unfinished,
  question = `${unfinished} Leave it?`,
}: Omit<Entries, 'isFilled'>): Promise<boolean> {
  asked ??= showBox({ text: question, buttons: ['Stay', 'Leave'], destructive: 'Leave' })
    .then((pressed) => pressed === 'Leave')
    .finally(() => (asked = undefined))
  return asked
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
