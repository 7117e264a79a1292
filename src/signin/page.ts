// What the pages before the host page are made of: the mark, and one panel at a time beneath it.
import { catchUncaught } from '@/core/failures'
import { installPresenter } from '@/core/feedback'
import { element } from '@/ui/dialogs/dom'
import { createPresenter } from '@/ui/dialogs/presenter'
import { guardAgainstSlips } from '@/ui/page/slipGuard'
import '@/ui/theme.css'
import './page.css'

const panelArea = element('div', { className: 'panel-area' })

export function startPage() {
  guardAgainstSlips()
  installPresenter(createPresenter())
  catchUncaught()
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

/** A panel that is put away keeps what was typed in it. */
export function showPanel(wanted: HTMLFormElement) {
  const isFirst = !panelArea.firstChild
  panelArea.replaceChildren(wanted)
  // Not at the start: a phone's keyboard would cover the page before it has been seen.
  if (!isFirst) wanted.querySelector<HTMLInputElement>('input:enabled')?.focus()
}
