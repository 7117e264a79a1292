import { shallowReactive, shallowRef } from 'vue'
import { goOn } from '@/core/failures'
import { ArrayToCommaSep } from '@/core/lists'
import type { Choice } from '@/ui/fields/choice'
import type { FilterDescription, FilterField, FilterSelection } from './description'

interface FilterControl<Name extends string> {
  readonly name: Name
  readonly field: FilterField<Name>
  choices: Choice[]
  chosen: string[]
  /** The choices of the followed fields for which the list was asked; unset while it is still to be made. */
  listedFor?: string
}

const keysOf = (choices: Choice[]) => choices.map(({ key }) => key)

/** A choice that is no longer offered goes, or one zone would be sent with another's territories. */
function chosenAmong(offered: string[], kind: FilterField['kind'], chosen: string[]) {
  if (kind === 'fixed') return offered
  const kept = chosen.filter((key) => offered.includes(key))
  return kind === 'single' && !kept.length ? offered.slice(0, 1) : kept
}

/** What a filter dialog lists and what is chosen in it. It outlives the dialog's openings. */
export function createFilterForm<Name extends string>(describe: FilterDescription<Name>) {
  const controls = shallowRef<FilterControl<Name>[]>([])

  const byName = <Value>(valueOf: (control: FilterControl<Name>) => Value) =>
    Object.fromEntries(controls.value.map((control) => [control.name, valueOf(control)])) as Record<
      Name,
      Value
    >

  async function list(control: FilterControl<Name>) {
    const { follows = [], offer, kind } = control.field
    const chosen = byName((other) => other.chosen)
    const listedFor = JSON.stringify(follows.map((name) => chosen[name]))
    if (control.listedFor === listedFor) return

    control.listedFor = listedFor
    try {
      const choices = await offer(chosen)
      if (control.listedFor !== listedFor) return
      control.choices = choices
      control.chosen = chosenAmong(keysOf(choices), kind, control.chosen)
    } catch (error) {
      if (control.listedFor === listedFor) control.listedFor = undefined
      goOn(error)
    }
  }

  /** Makes every list that is missing or out of date. One that can't be read stays as it was until the next time. */
  async function update() {
    if (!controls.value.length) {
      const fields = Object.entries(describe()) as [Name, FilterField<Name>][]
      controls.value = fields.map(([name, field]) =>
        shallowReactive({ name, field, choices: [], chosen: [] }),
      )
    }
    for (const control of controls.value) await list(control)
  }

  return {
    controls,
    update,
    reset: () => void (controls.value = []),

    async choose(name: Name, keys: string[]) {
      controls.value.find((control) => control.name === name)!.chosen = keys
      await update()
    },

    selection: (): FilterSelection<Name> =>
      byName(({ field, choices, chosen }) =>
        ArrayToCommaSep(field.widens && !chosen.length ? keysOf(choices) : chosen, '', 'NA'),
      ),
  }
}

export type FilterForm<Name extends string> = ReturnType<typeof createFilterForm<Name>>
