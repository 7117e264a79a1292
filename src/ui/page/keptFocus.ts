import { onActivated, onDeactivated, onMounted, type Ref } from 'vue'
import { placeNote } from '@/core/handover'
import { goOnAt } from './focusPlace'

/** A control among its like, as a row's button among those of the other rows. */
interface Pressed {
  control: HTMLElement
  alike: string
  index: number
  /** Where rows have names: its own, and those that stand in for it, the next one first. */
  rows: string[]
}

/** At each place in the history, what led on from it. */
const pressed = placeNote<Pressed | undefined>()

/** As a `VirtualList` names it. */
const rowOf = (control: Element) => control.closest<HTMLElement>('[data-row]')?.dataset

/**
 * By keyboard and screen reader a new screen begins at its heading. Whoever comes back goes on at what he pressed there,
 * or, once that is gone, at what stands in its place, also where a list is read again.
 */
export function useKeptFocus(
  page: Readonly<Ref<HTMLElement | null>>,
  heading: Readonly<Ref<HTMLElement | null>>,
) {
  const allLike = (selector: string) => [...page.value!.querySelectorAll<HTMLElement>(selector)]

  function note({ target }: Event) {
    const within = target as Element
    // A table takes a press anywhere on its row.
    const control = within.closest<HTMLElement>('button') ?? within.closest('tr')?.querySelector('button')
    if (!control || control.matches('.way-out')) return
    const alike = ['button', control.classList[0]].filter(Boolean).join('.')
    const controls = allLike(alike)
    const index = controls.indexOf(control)
    const row = rowOf(control)
    const rows = [...controls.slice(index), ...controls.slice(0, index).toReversed()]
      .map(rowOf)
      .flatMap((other) => (row && other?.group === row.group && other?.row) || [])
    pressed.set({ control, alike, index, rows })
    follow(control)
  }

  function standIn({ control, alike, index, rows }: Pressed) {
    const controls = allLike(alike)
    if (!rows.length && controls.includes(control)) return control
    for (const row of rows) {
      const found = controls.find((one) => rowOf(one)?.row === row)
      if (found) return found
    }
    return controls[index] ?? controls.at(-1)
  }

  /** Where the user or the screen itself has put the focus since, it stays. */
  let given: Element | null

  function goOn() {
    const active = document.activeElement
    if (active !== given && active !== document.body && page.value!.contains(active)) return
    const control = (pressed.value && standIn(pressed.value)) ?? heading.value!
    if (control === active) return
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
