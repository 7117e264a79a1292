// A record that several people work on. It is read again before each sending, and what somebody else has entered since is
// replaced knowingly or not at all.
import { layOn, ownChanges, textsOf, valuesOf, type Sheet, type Values } from './entered'
import { Handled, goOn, stopWith } from './failures'
import { showAlert, whileBusy } from './feedback'
import { ServiceFailure, forgetUnanswered, readToSend } from './service'

const WITH_OTHERS = '\n\nIt also has what others have changed since you opened it.'

const clashText = (clashes: readonly string[]) =>
  `This was changed since you opened it:\n\n${clashes.join('\n')}\n\nTo put yours in its place, send it again.`

const sentBackText = (reason: string) =>
  `This was sent back since you opened it${reason ? `:\n\n${reason}` : '.'}`

export const notSavedText = (later: readonly string[]) =>
  later.length ? `\n\nWhat you have entered since then is not saved:\n${later.join('\n')}` : ''

interface SharedRecord<Entries extends object, Present extends { record: Entries }> {
  /** Empty on a screen that only submits: it then reads first only after no answer. */
  sheet: Sheet<Entries>
  /** As the service has it now. */
  read: () => Promise<Present>
  /** As the user has it on his screen. */
  entered: () => Entries
  /** Puts on the screen what was read, with the user's own on it. */
  show: (present: Present) => unknown
  /** Why the record takes no more changes from him, if so. */
  whyClosed?: (present: Present) => string | false | undefined
  submit?: {
    /** Why the plan was sent back, while it stands so. The reason may be empty. */
    sentBackFor: (present: Present) => string | undefined
    isSubmitted: (present: Present) => boolean
    /** All that follows a submit. The note ends its message. */
    onSuccess: (note: string) => unknown
  }
}

export function useSharedRecord<Entries extends object, Present extends { record: Entries }>({
  sheet,
  read,
  entered,
  show,
  whyClosed,
  submit,
}: SharedRecord<Entries, Present>) {
  let found: Values = new Map()
  /** With no answer so far. */
  let sent: Values | undefined
  let isSubmitLost = false
  let isCopy = false
  let reason: string | undefined
  let hasOthers = false

  /** What was read or answered tells whether the last sending has arrived. */
  function settle(values: Values) {
    forgetUnanswered()
    found = values
    sent = undefined
    isSubmitLost = isCopy = false
  }

  function takeNote() {
    const note = hasOthers ? WITH_OTHERS : ''
    hasOthers = false
    return note
  }

  /** Reads the record and puts it on show, with the user's own on it. Gives nothing if his lost submit has arrived. */
  async function catchUp() {
    const present = await readToSend(read)
    if (isSubmitLost && submit!.isSubmitted(present)) return undefined

    const isSentBack = submit?.sentBackFor(present) !== reason
    reason = submit?.sentBackFor(present)
    const closed = whyClosed?.(present)
    const { record, clashes, hasOthers: hasNews } = layOn(present.record, entered(), { found, sent }, sheet)
    settle(valuesOf(present.record, sheet))
    hasOthers ||= hasNews
    const merged = closed ? present : { ...present, record }
    show(merged)
    return {
      record: merged.record,
      closed,
      sentBack: isSentBack && reason !== undefined && sentBackText(reason),
      clash: !closed && clashes.length > 0 && clashText(clashes),
    }
  }

  async function send(record: Entries, write: () => Promise<unknown>, isSubmit = false) {
    const values = (sent = valuesOf(record, sheet))
    try {
      await write()
    } catch (error) {
      const isUnanswered = error instanceof ServiceFailure && !error.reply
      if (isUnanswered) isSubmitLost = isSubmit
      else sent = undefined
      if (error instanceof ServiceFailure && error.isRefusal) {
        const now = await catchUp().catch(goOn)
        if (now?.clash) void showAlert(now.clash)
      }
      throw error
    }
    settle(values)
  }

  function stopAt(...reasons: (string | false | undefined)[]) {
    const text = reasons.filter((reason) => !!reason).join('\n\n')
    if (text) stopWith(`Nothing was sent. ${text}`)
  }

  /** One sending from the first press on: nothing can be left or asked over it. Gives whether it had to be sent. */
  const press = (isSubmit: boolean, ...writes: ((record: Entries) => Promise<unknown>)[]) =>
    whileBusy(async () => {
      const isKnown = isSubmit && !isSubmitLost && !isCopy && !sheet.fields && !sheet.lists
      const now = isKnown ? { record: entered() } : await catchUp()
      if (!now) return false
      if ('closed' in now) stopAt(now.closed, isSubmit && now.sentBack, now.clash)
      for (const write of writes)
        await send(now.record, () => write(now.record), isSubmit && write === writes.at(-1))
      return true
    }, 'writing')

  /** The submit had no answer, but was the success that it is told as. */
  function tellSubmitted() {
    const values = valuesOf(entered(), sheet)
    const later = sent ? textsOf(values, sent) : []
    settle(values)
    return submit!.onSuccess(takeNote() + notSavedText(later))
  }

  return {
    /** Call it once a record is on show as it was read. A copy that was kept on the device is older than that. */
    settle(present: Present, isOnlyCopy = false) {
      settle(valuesOf(present.record, sheet))
      isCopy = isOnlyCopy
      reason = submit?.sentBackFor(present)
      hasOthers = false
    },

    /** Whether leaving would lose anything. */
    isChanged: () => ownChanges(valuesOf(entered(), sheet), { found, sent }).size > 0,

    /** `write` gets the merged record. Resolves with the note that ends the message of the success. */
    async save(write: (record: Entries) => Promise<unknown>) {
      if (await press(false, write)) return takeNote()
      await tellSubmitted()
      throw new Handled('Submitted already')
    },

    /** Of several `writes`, the last one submits. */
    async submit(...writes: ((record: Entries) => Promise<unknown>)[]) {
      if (await press(true, ...writes)) await submit!.onSuccess(takeNote())
      else await tellSubmitted()
    },
  }
}
