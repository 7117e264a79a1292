// A record that several people work on. It is read again before each sending, and what somebody else has entered since is
// replaced knowingly or not at all.
import { layOn, ownChanges, textsOf, valuesOf, type Sheet, type Values } from './entered'
import { Handled, goOn, stopWith } from './failures'
import { showAlert, whileBusy } from './feedback'
import { ServiceFailure, forgetUnanswered, readAfterSuccess, readToSend } from './service'

const WITH_OTHERS = '\n\nIt also has what others have changed since you opened it.'

const clashText = (clashes: readonly string[]) =>
  `This was changed since you opened it. To put yours in its place, send it again.\n\n${clashes.join('\n')}`

const sentBackText = (reason: string) =>
  `This was sent back since you opened it${reason ? `:\n\n${reason}` : '.'}`

export const notSavedText = (lacking: readonly string[]) =>
  lacking.length ? `\n\nIt was submitted without these entries of yours:\n${lacking.join('\n')}` : ''

/** For entries that leave the screen, since their record takes no more changes. */
export const lostText = (lacking: readonly string[]) =>
  lacking.length > 0 && `These entries of yours are not saved:\n${lacking.join('\n')}`

interface SharedRecord<Entries extends object, Present extends { record: Entries }> {
  /** Empty on a screen that only submits. */
  sheet: Sheet<Entries>
  /** As the service has it now. */
  read: () => Promise<Present>
  /** As the user has it on his screen. */
  entered: () => Entries
  /** Puts on the screen what was read, with the user's own on it. */
  show: (present: Present) => unknown
  /** Why the record takes no more changes from him, if so. */
  whyClosed?: (present: Present) => string | false | undefined
  /** After a save the record stays on show, and so must be as the service has stored it. */
  staysOpen?: boolean
  submit?: {
    /** Why the plan was sent back, while it stands so. The reason may be empty. */
    sentBackFor: (present: Present) => string | null | undefined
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
  staysOpen,
  submit,
}: SharedRecord<Entries, Present>) {
  let found: Values = new Map()
  /** With no answer so far. */
  let sent: Values | undefined
  let isSubmitLost = false
  let reason: string | undefined
  let hasOthers = false

  /** What was read or answered tells whether the last sending has arrived. */
  function countAsFound(values: Values) {
    forgetUnanswered()
    found = values
    sent = undefined
    isSubmitLost = false
  }

  function takeNote() {
    const note = hasOthers ? WITH_OTHERS : ''
    hasOthers = false
    return note
  }

  const laidOn = (present: Present) => layOn(present.record, entered(), { found, sent }, sheet)

  /** What the merged `record` has of his, and the service hasn't. */
  const lackingIn = (present: Present, record: Entries) =>
    textsOf(valuesOf(record, sheet), valuesOf(present.record, sheet))

  const reasonFor = (present: Present) => submit?.sentBackFor(present) ?? undefined

  /** Puts on show what was read, with the user's own on it. */
  function catchUp(present: Present) {
    const isSentBack = reasonFor(present) !== reason
    reason = reasonFor(present)
    const closed = whyClosed?.(present)
    const { record, clashes, hasOthers: hasNews } = laidOn(present)
    countAsFound(valuesOf(present.record, sheet))
    hasOthers ||= hasNews
    const lost = !!closed && lostText(lackingIn(present, record))
    const merged = closed ? present : { ...present, record }
    show(merged)
    return {
      record: merged.record,
      closed,
      lost,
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
        const present = await readToSend(read).catch(goOn)
        const now = present && catchUp(present)
        const news = now?.clash || now?.lost
        if (news) void showAlert(news)
      }
      throw error
    }
    countAsFound(values)
  }

  function stopAt(...reasons: (string | false | undefined)[]) {
    const text = reasons.filter((reason) => !!reason).join('\n\n')
    if (text) stopWith(`Nothing was sent. ${text}`)
  }

  /**
   * The service may have stored a figure a little otherwise than it was sent. Where the record can't be read, what was
   * sent counts as found, and also where the user has to be told something about it: that is for his next press.
   */
  async function showAsStored() {
    const present = await readAfterSuccess(read)
    if (!present || whyClosed?.(present)) return
    const { record, clashes } = laidOn(present)
    if (clashes.length) return
    found = valuesOf(present.record, sheet)
    show({ ...present, record })
  }

  /** What he has entered and the plan lacks: it is submitted, but perhaps not by him. */
  function lackingInSubmitted(present: Present) {
    const { record, hasOthers: hasNews } = laidOn(present)
    hasOthers ||= hasNews
    return lackingIn(present, record)
  }

  /**
   * One sending from the first press on: nothing can be left or asked over it. After a lost submit the plan may be found
   * submitted. Nothing is sent then, and it gives what the plan lacks.
   */
  const press = (isSubmit: boolean, ...writes: ((record: Entries) => Promise<unknown>)[]) =>
    whileBusy(async () => {
      const present = await readToSend(read)
      if (isSubmitLost && submit!.isSubmitted(present)) return lackingInSubmitted(present)
      const now = catchUp(present)
      stopAt(now.closed, now.lost, isSubmit && now.sentBack, now.clash)
      for (const write of writes)
        await send(now.record, () => write(now.record), isSubmit && write === writes.at(-1))
      if (staysOpen && !isSubmit) await showAsStored()
      return undefined
    }, 'writing')

  /** The submit had no answer, but was the success that it is told as. */
  function tellSubmitted(lacking: readonly string[]) {
    countAsFound(valuesOf(entered(), sheet))
    return submit!.onSuccess(takeNote() + notSavedText(lacking))
  }

  return {
    /** Call it once a record is on show as it was read. */
    settle(present: Present) {
      countAsFound(valuesOf(present.record, sheet))
      reason = reasonFor(present)
      hasOthers = false
    },

    /** Whether leaving would lose anything. */
    isChanged: () => ownChanges(valuesOf(entered(), sheet), { found, sent }).size > 0,

    /** `write` gets the merged record. Resolves with the note that ends the message of the success. */
    async save(write: (record: Entries) => Promise<unknown>) {
      const lacking = await press(false, write)
      if (!lacking) return takeNote()
      await tellSubmitted(lacking)
      throw new Handled('Submitted already')
    },

    /** Of several `writes`, the last one submits. */
    async submit(...writes: ((record: Entries) => Promise<unknown>)[]) {
      const lacking = await press(true, ...writes)
      if (lacking) await tellSubmitted(lacking)
      else await submit!.onSuccess(takeNote())
    },
  }
}
