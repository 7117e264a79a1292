// What the pages before the host page are made of: the mark, and one panel at a time beneath it.
import { catchUncaught } from '@/core/failures'
import { installPresenter } from '@/core/feedback'
import { giveUpStart } from '@/core/session'
import { noteShift } from '@/core/shift'
import { element } from '@/ui/dialogs/dom'
import { createPresenter } from '@/ui/dialogs/presenter'
import { guardAgainstSlips } from '@/ui/page/slipGuard'
import '@/ui/theme.css'
import './page.css'

const panelArea = element('div', { className: 'panel-area' })

export function startPage() {
  guardAgainstSlips()
  installPresenter(createPresenter({ hasWaysOut: false }))
  catchUncaught()
  // Chrome has it since version 116, and nothing can be sent without it.
  if (!('any' in AbortSignal)) void giveUpStart('This browser is too old for Tova. Please update Chrome.')
  const mark = element(
    'div',
    { className: 'mark' },
    element('img', { src: 'icon.svg', alt: '', width: 88, height: 88 }),
    element('h1', {}, 'Tova'),
    element('p', {}, 'Your territory, with or without signal'),
  )
  document.body.prepend(element('main', { className: 'start-page' }, mark, panelArea))
}

export function field(id: string, label: string, type: string, autocomplete = 'off') {
  const input = element('input', { id, type, ariaLabel: label })
  input.setAttribute('autocomplete', autocomplete)
  return input
}

/** A field that can't be changed, with as many lines as its text needs. */
export const shownText = (id: string, placeholder: string, value: string) =>
  element('textarea', { id, placeholder, ariaLabel: placeholder, value, disabled: true, rows: 4 })

export const caption = (text: string) => element('h3', {}, text)

export const note = (text: string) => element('p', {}, text)

/** Its caption stays in sight while it is filled in. */
const labelled = (part: HTMLElement) =>
  part instanceof HTMLInputElement ? element('label', {}, part.ariaLabel!, part) : part

type Action = [caption: string, run: () => unknown]

/** The first action is the form's own, which Enter runs too. */
export function panel(
  title: string,
  content: HTMLElement[],
  [submitCaption, submit]: Action,
  other?: Action,
) {
  const onsubmit = (event: Event) => {
    event.preventDefault()
    submit()
  }
  return element(
    'form',
    { className: 'panel', method: 'post', noValidate: true, onsubmit },
    element('h2', {}, title),
    ...content.map(labelled),
    element('button', { className: 'plain-button main' }, submitCaption),
    other && element('button', { className: 'plain-button', type: 'button', onclick: other[1] }, other[0]),
  )
}

/** One that is put away keeps what was typed in it. */
export async function showPanel(wanted: HTMLFormElement) {
  const shown = panelArea.querySelector('form')
  // The first one gets no focus: a phone's keyboard would cover the page before it has been seen.
  if (!shown) return panelArea.append(wanted)
  // It slides out, and takes no second touch on its way.
  shown.inert = true
  await Promise.all(shown.getAnimations().map(({ finished }) => finished))
  shown.inert = false
  panelArea.replaceChildren(wanted)
  noteShift()
  wanted.querySelector<HTMLInputElement>('input:enabled')?.focus()
}
