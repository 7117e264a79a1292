import { onActivated, onDeactivated, onMounted, type Ref } from 'vue'
import { placeNote } from '@/core/handover'
import { goOnAt } from './focusPlace'

/** Elements are held weakly: one that is gone would keep its record in memory, with all photos. */
interface Pressed {
  /** Not Back, which may lead a level up on the same screen. */
  control?: WeakRef<HTMLElement>
  /** Of one outside the rows, by which it is found when it is drawn anew. */
  name?: string | null
  /** In which it stood: a table may draw the button anew, for another record. */
  row?: WeakRef<HTMLElement>
  /** The names of the rows in which something was pressed, the last one first, each followed by its neighbours. */
  rows: Set<string | undefined>
  /** What can take the place of the last row. */
  group?: string
}

/** At each place in the history, what was pressed last. */
const pressed = placeNote<Pressed>()

/** Its list names it by `data-row`, and by `data-group` those that are like it. */
const rowOf = (control: Element) => control.closest<HTMLElement>('[data-row]')

const nameOf = (button: Element) => button.ariaLabel ?? button.textContent

/** Its own name, then those of the next rows, and of the ones before it. */
export function namesFrom(row: HTMLElement) {
  const list = [...row.parentElement!.children] as HTMLElement[]
  const index = list.indexOf(row)
  return [...list.slice(index), ...list.slice(0, index).toReversed()].map(({ dataset }) => dataset.row)
}

/**
 * By keyboard and screen reader a new screen begins at its heading. Whoever comes back goes on at what he pressed there,
 * also where it is drawn anew. Once that is gone, he goes on in the list: at the row that he was at, or the nearest one.
 * Where none is left, he is at the heading, on which Enter does nothing.
 */
export function useKeptFocus(
  page: Readonly<Ref<HTMLElement | null>>,
  heading: Readonly<Ref<HTMLElement | null>>,
) {
  const all = (selector: string) => [...page.value!.querySelectorAll<HTMLElement>(selector)]

  /** Until the screen is left, since a setting is named after what was chosen in it last. */
  let noteName = () => {}

  function note({ target }: Event) {
    const within = target as Element
    // A table takes a press anywhere on its row.
    const control = within.closest<HTMLElement>('button') ?? within.closest('tr')?.querySelector('button')
    const isBack = control?.id === 'navbutton'
    if (!control || (control.matches('.way-out') && !isBack)) return
    const { rows, group } = pressed.value ?? { rows: new Set() }
    const row = rowOf(control)
    const noted: Pressed = {
      control: isBack ? undefined : new WeakRef(control),
      name: isBack || row ? undefined : nameOf(control),
      row: row ? new WeakRef(row) : undefined,
      rows: row ? new Set([...namesFrom(row), ...rows]) : rows,
      group: row ? row.dataset.group : group,
    }
    pressed.set(noted)
    noteName = () => {
      if (noted.name) noted.name = nameOf(control)
    }
    follow(control)
  }

  function placeToGoOn() {
    if (!pressed.value) return
    noteName()
    const { name, rows, group } = pressed.value
    const control = pressed.value.control?.deref()
    const row = pressed.value.row?.deref()
    if (name) {
      if (control && page.value!.contains(control)) return control
      const drawnAnew = all('button').find((button) => nameOf(button) === name)
      if (drawnAnew) return drawnAnew
    }
    if (!rows.size) return

    const alike = all('[data-row]').filter(({ dataset }) => dataset.group === group)
    const byName = new Map(alike.toReversed().map((one) => [one.dataset.row, one]))
    // Of several with one name it is the one that was pressed.
    if (row && alike.includes(row)) byName.set(row.dataset.row, row)
    // Another level has other rows, as has a list whose search has ended: he begins at the first one.
    const next = byName.get([...rows].find((name) => byName.has(name))) ?? alike[0]
    // A long list hands its elements from row to row.
    return control && next?.contains(control)
      ? control
      : next?.querySelector<HTMLElement>('button:not([role="checkbox"])')
  }

  /** Where the user or the screen itself has put the focus since, it stays. */
  let given: Element | undefined

  function goOn() {
    const active = document.activeElement
    // The page may be drawn anew behind an open menu.
    if (active?.closest('.q-menu')) return
    // A button that is pressed by mouse may give the focus to a part of itself.
    if (!given?.contains(active) && active !== document.body && page.value!.contains(active)) return
    const control = placeToGoOn() ?? heading.value!
    if (control.contains(active)) return
    given = control
    goOnAt(control)
  }

  const changes = new MutationObserver(goOn)
  const giveUp = () => changes.disconnect()
  /** An Enter too early, while a list is still read, leads nowhere. */
  const noteAct = (act: Event) => (act as KeyboardEvent).key === 'Enter' || giveUp()

  function follow(control: Element) {
    given = control
    changes.observe(page.value!, {
      childList: true,
      subtree: true,
      attributeFilter: ['data-row', 'data-group'],
    })
  }

  onMounted(() => {
    for (const act of ['keydown', 'pointerdown', 'wheel'])
      page.value!.addEventListener(act, noteAct, { capture: true, passive: true })
    page.value!.addEventListener('click', note, true)
  })
  onActivated(() => {
    goOnAt(heading.value!)
    follow(heading.value!)
    goOn()
  })
  onDeactivated(() => {
    giveUp()
    noteName()
    noteName = () => {}
  })
}
