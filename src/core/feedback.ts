// Everything that tells the user something outside a screen. `ui/dialogs/presenter` draws it, on every page.

export type BoxIcon = 'question' | 'information' | 'error' | 'success' | 'warning'

export interface Box {
  title?: string
  icon?: BoxIcon
  text: string
  /** Captions; the first is the main one. */
  buttons: string[]
  /** The caption that Enter presses, if not the first. */
  focused?: string
  /** The caption behind which something is lost. */
  destructive?: string
  /** Only a button closes it, no key. */
  insistent?: boolean
}

export interface Presenter {
  /** Resolves with the caption pressed, or with nothing when the box was dismissed or withdrawn. */
  box(box: Box, withdrawal?: AbortSignal): Promise<string | undefined>
  toast(text: string, milliseconds?: number): void
  /** At the end of a sending it resolves once the user can leave the screen again. */
  waiting(kind: Waiting, isWaiting: boolean): void | Promise<void>
}

/**
 * "blocking" and "writing" take no presses until the work is done. "reading" leaves the ways out of the screen
 * open, also in the midst of blocking work. "line" is a thin line that blocks nothing.
 */
export type Waiting = 'blocking' | 'writing' | 'reading' | 'line'

let presenter: Presenter
let lastWord = new AbortController()

export function installPresenter(installed: Presenter) {
  presenter = installed
  lastWord = new AbortController()
}

/** Shows a box at once, over whatever is open. */
export async function showBox(box: Box, withdrawal?: AbortSignal) {
  const signal = withdrawal ? AbortSignal.any([withdrawal, lastWord.signal]) : lastWord.signal
  return signal.aborted ? undefined : presenter.box(box, signal)
}

/**
 * The page's last message: it closes every other box and none opens after it.
 * Only the first caller is answered.
 */
export function showLastWord(box: Omit<Box, 'insistent'>): Promise<unknown> {
  if (lastWord.signal.aborted) return new Promise(() => {})
  lastWord.abort()
  return presenter.box({ ...box, insistent: true })
}

export const hasSaidLastWord = () => lastWord.signal.aborted

let queue: Promise<unknown> = Promise.resolve()
const waitingAlerts = new Map<string, Promise<void>>()
let ofScreen = new AbortController()

function inTurn(box: Box, withdrawal?: AbortSignal) {
  const answer = queue.then(() => showBox(box, withdrawal))
  queue = answer
  return answer
}

/** Resolves once it is closed. Alerts wait their turn, and the same one waiting twice shows once. */
const alertWith = (icon: BoxIcon, title?: string) => (text: string) => {
  let closed = waitingAlerts.get(text)
  if (!closed) {
    closed = inTurn({ title, icon, text, buttons: ['OK'] }).then(() => void waitingAlerts.delete(text))
    waitingAlerts.set(text, closed)
  }
  return closed
}

/** Says what can't be done, or not yet, and whatever else the user must know first. */
export const showAlert = alertWith('warning')

/** Like `Message.error`, for whoever goes on after its OK. */
export const showError = alertWith('error', 'Error')

/** Says that something is saved, sent, deleted or ready. */
export const showDone = alertWith('success')

async function ask(question: Pick<Box, 'text' | 'focused' | 'destructive'>) {
  const { signal } = ofScreen
  const pressed = await inTurn({ ...question, buttons: ['OK', 'Cancel'] }, signal)
  if (!pressed) signal.throwIfAborted()
  return pressed === 'OK'
}

/** Leaving the screen withdraws it and stops the handler, as with `askBeforeLoss`. */
export const askConfirmation = (text: string) => ask({ text })

/** For what destroys the user's work: an Enter too many cancels. */
export const askBeforeLoss = (text: string) => ask({ text, focused: 'Cancel', destructive: 'OK' })

/** Call it when the user has left the screen that asked, with what its handlers stop at. Messages stay. */
export function cancelQuestions(reason: Error) {
  ofScreen.abort(reason)
  ofScreen = new AbortController()
}

/** Resolves once what was shown last is on the glass, before anything that takes longer to draw. */
export const nextPaint = () =>
  new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

const messageBox = (title: string, icon?: BoxIcon) => (text: string) =>
  void showBox({ title, icon, text, buttons: ['OK'] })

/** Titled boxes. They stack, and nothing waits for their OK. */
export const Message = {
  alert: messageBox('ALERT', 'question'),
  info: messageBox('INFORMATION', 'information'),
  error: messageBox('Error', 'error'),
  log: messageBox('MESSAGE'),
  success: messageBox('SUCCESS', 'success'),
  warn: messageBox('WARNING', 'warning'),
}

/** A one-line note that passes by itself. */
export const showToast = (text: string, milliseconds?: number) => presenter.toast(text, milliseconds)

const underWay: Record<Waiting, number> = { blocking: 0, writing: 0, reading: 0, line: 0 }

/** Shows that work is under way until the last of overlapping works has ended. */
export async function whileBusy<T>(work: () => Promise<T>, kind: Waiting = 'blocking'): Promise<T> {
  if (underWay[kind]++ === 0) void presenter.waiting(kind, true)
  try {
    return await work()
  } finally {
    if (--underWay[kind] === 0) await presenter.waiting(kind, false)
  }
}

/** Long enough for a slow line. */
const PATIENCE = 30_000

/**
 * For work that may never end. It blocks, and only the user may end the wait, since he alone knows how long he can stand
 * there.
 */
export async function untilGivenUp<T>(
  work: (givenUp: AbortSignal) => Promise<T>,
  text: string,
  title = 'Still Sending',
) {
  const wait = new AbortController()
  const offer = setTimeout(async () => {
    await showBox({ title, text, buttons: ['Stop Waiting'], insistent: true }, wait.signal)
    wait.abort()
  }, PATIENCE)
  try {
    return await whileBusy(() => work(wait.signal), 'writing')
  } finally {
    clearTimeout(offer)
    wait.abort()
  }
}
