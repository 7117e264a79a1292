import { onActivated, onDeactivated, onMounted, type Ref } from 'vue'
import { placeNote } from '@/core/handover'
import { goOnAt } from './focusPlace'

/** At each place in the history, what was pressed last. */
const pressed = placeNote<HTMLElement>()

/** And the rows in which something was pressed, the last one first, each followed by its neighbours. */
const visited = placeNote<Set<string>>()

/** Its list names it by `data-row`. */
const rowOf = (control: Element) => control.closest<HTMLElement>('[data-row]')

const nameOf = (control: Element) => rowOf(control)?.dataset.row ?? control.ariaLabel ?? control.textContent

/** Its own name, then those of the next rows, and of the ones before it. */
function namesFrom(row: HTMLElement) {
  const list = [...row.parentElement!.children] as HTMLElement[]
  const group = list.filter(({ dataset }) => dataset.group === row.dataset.group)
  const index = group.indexOf(row)
  return [...group.slice(index), ...group.slice(0, index).toReversed()].map(nameOf)
}

/**
 * By keyboard and screen reader a new screen begins at its heading. Whoever comes back goes on at what he pressed there,
 * also where it is drawn anew. Once that is gone, he goes on in the list: at the row that he was at, or the nearest one.
 */
export function useKeptFocus(
  page: Readonly<Ref<HTMLElement | null>>,
  heading: Readonly<Ref<HTMLElement | null>>,
) {
  function note({ target }: Event) {
    const within = target as Element
    // A table takes a press anywhere on its row.
    const control = within.closest<HTMLElement>('button') ?? within.closest('tr')?.querySelector('button')
    // Back may only lead a level up.
    if (!control || control.matches('.way-out:not(#navbutton)')) return
    const row = rowOf(control)
    if (row) visited.set(new Set([...namesFrom(row), ...(visited.value ?? [])]))
    pressed.set(control)
    follow(control)
  }

  function placeToGoOn() {
    const control = pressed.value
    if (!control) return
    const rows = [...(visited.value ?? [])]
    const isInRow = !!rowOf(control)
    // A long list hands its elements from row to row.
    const isItself = isInRow ? nameOf(control) === rows[0] : !control.matches('.way-out')
    if (isItself && page.value!.contains(control)) return control
    const buttons = [...page.value!.querySelectorAll<HTMLElement>('button:not(.way-out, [role="checkbox"])')]
    for (const name of isInRow ? rows : [nameOf(control), ...rows]) {
      const found = buttons.find((button) => nameOf(button) === name)
      if (found) return found
    }
    // Another level has other rows. In a group, none is left.
    return rows.length ? buttons.find((button) => button.closest('[data-row]:not([data-group])')) : undefined
  }

  /** Where the user or the screen itself has put the focus since, it stays. */
  let given: Element | undefined

  function goOn() {
    const active = document.activeElement
    // A button that is pressed by mouse may give the focus to a part of itself.
    if (!given?.contains(active) && active !== document.body && page.value!.contains(active)) return
    const control = placeToGoOn() ?? heading.value!
    if (control.contains(active)) return
    given = control
    goOnAt(control)
  }

  const changes = new MutationObserver(goOn)
  const giveUp = () => changes.disconnect()

  function follow(control: Element) {
    given = control
    changes.observe(page.value!, { childList: true, subtree: true, attributeFilter: ['data-row'] })
  }

  onMounted(() => {
    for (const act of ['keydown', 'pointerdown', 'wheel'])
      page.value!.addEventListener(act, giveUp, { capture: true, passive: true })
    page.value!.addEventListener('click', note, true)
  })
  onActivated(() => {
    goOnAt(heading.value!)
    follow(heading.value!)
    goOn()
  })
  onDeactivated(giveUp)
}
