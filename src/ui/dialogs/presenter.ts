// Boxes, toasts and the busy indicator. Plain elements, so that the light sign-in page has the same ones.
import type { Box, Presenter, Waiting } from '@/core/feedback'
import { holdPlace } from '@/core/place'
import { noteShift } from '@/core/shift'
import { splitAtFigures } from '@/core/text'
import { returnFocus } from '../page/focusPlace'
import { element } from './dom'
import './presenter.css'

const TOAST_TIME = 4000

let boxCount = 0

const unbroken = (whole: string) =>
  splitAtFigures(whole).map(({ text, isFigure }) =>
    isFigure ? element('span', { className: 'unbroken' }, text) : text,
  )

function showBox(
  { title, icon, text, buttons, focused, destructive, insistent }: Box,
  withdrawal?: AbortSignal,
) {
  return new Promise<string | undefined>((resolve) => {
    const withdraw = () => finish()
    function finish(pressed?: string) {
      withdrawal?.removeEventListener('abort', withdraw)
      dialog.onclose = null
      dialog.close()
      dialog.remove()
      noteShift()
      // Before the caller goes on, who may have another place for it.
      returnFocus()
      resolve(pressed)
    }

    const button = (caption: string, index: number) =>
      element(
        'button',
        {
          className: `plain-button ${index ? '' : 'main'} ${caption === destructive ? 'destructive' : ''}`,
          autofocus: caption === focused,
          onclick: () => finish(caption),
        },
        caption,
      )
    const glyph = icon && element('span', { className: `box-icon ${icon}`, ariaHidden: 'true' })
    const message = element('p', { id: `box-${++boxCount}` }, ...unbroken(text))
    const dialog = element(
      'dialog',
      { className: 'box', role: 'alertdialog', ariaLabel: title ?? 'Tova' },
      element(
        'div',
        { className: 'box-message' },
        glyph,
        element('div', {}, title && element('h2', {}, title), message),
      ),
      element('div', { className: 'box-buttons' }, ...buttons.map(button)),
    )
    dialog.setAttribute('aria-describedby', message.id)
    if (insistent) dialog.setAttribute('closedby', 'none')
    // Browsers that don't know `closedby` close an insistent box on Escape all the same.
    dialog.onclose = () => (insistent ? dialog.showModal() : finish())
    // A press beside the button takes the focus from it, and with it the Enter key. Only at its end may the button have
    // it back, or the message's text couldn't be marked. It may end beyond the window, or as a drag of marked text.
    dialog.onfocus = ({ relatedTarget: left }) => {
      const giveBack = () => (left as HTMLElement | null)?.focus()
      addEventListener('mouseup', giveBack, { once: true })
      dialog.addEventListener('dragend', giveBack, { once: true })
    }
    // Escape is meant for this box alone, not also for a dialog beneath it.
    dialog.onkeydown = (event) => event.stopPropagation()

    withdrawal?.addEventListener('abort', withdraw)
    document.body.append(dialog)
    dialog.showModal()
    noteShift()
  })
}

/** Of a page that `hasWaysOut` reading covers only the rest. Any other waits beneath a dark layer. */
export function createPresenter({ hasWaysOut = true } = {}): Presenter {
  const toasts = element('div', { className: 'toasts', role: 'status' })
  const progress = (className: string, ariaLabel: string) =>
    element('div', { className, ariaLabel, role: 'progressbar', hidden: true })
  const busy = progress('busy', 'Please wait')
  const line = progress('busy-line', 'Checking')
  document.body.append(toasts, busy, line)

  const underWay = new Set<Waiting>()
  const isReading = () => hasWaysOut && underWay.has('reading') && !underWay.has('writing')

  let returnToPlace = async () => {}

  function waiting(kind: Waiting, isWaiting: boolean) {
    if (isWaiting) underWay.add(kind)
    else underWay.delete(kind)
    line.hidden = !underWay.has('line')
    busy.hidden = [...underWay].every((other) => other === 'line')
    document.body.classList.toggle('is-reading', isReading())
    if (kind !== 'writing') return
    if (!isWaiting) return returnToPlace()
    returnToPlace = holdPlace()
  }

  function isHeld(target: EventTarget | null) {
    if (busy.hidden || !(target instanceof Element) || target.closest('.box')) return false
    return !isReading() || (!!target.closest('.page, .dialog') && !target.closest('.way-out'))
  }

  // The layer stops fingers; this stops the keyboard.
  const holdBack = (event: Event) => {
    const isUsers = event.isTrusted || 'qKeyEvent' in event
    if (!isUsers || !isHeld(event.target)) return
    event.preventDefault()
    event.stopPropagation()
  }
  addEventListener('click', holdBack, true)
  addEventListener('submit', holdBack, true)
  // While something is read, it is a way out like the others.
  addEventListener('keydown', (event) => event.key === 'Escape' && !isReading() && holdBack(event), true)

  let toastTimer: ReturnType<typeof setTimeout>
  return {
    box: showBox,
    toast(text, milliseconds = TOAST_TIME) {
      toasts.replaceChildren(element('div', { className: 'toast' }, ...unbroken(text)))
      clearTimeout(toastTimer)
      toastTimer = setTimeout(() => toasts.replaceChildren(), milliseconds)
    },
    waiting,
  }
}
