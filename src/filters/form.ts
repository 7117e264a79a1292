import { nextTick, shallowReactive, shallowRef } from 'vue'
import { Config } from '@/core/Config'
import { TodayDate } from '@/core/dates'
import { goOn, Handled } from '@/core/failures'
import { showAlert } from '@/core/feedback'
import { ArrayToCommaSep, keysIn } from '@/core/lists'
import type { Choice } from '@/ui/fields/choice'
import type { FilterDescription, FilterField, FilterSelection, ListField } from './description'
import { noteNames } from './names'

interface FilterControl<Name extends string> {
  readonly name: Name
  field: FilterField<Name>
  choices: Choice[]
  chosen: string[]
  isLocked?: boolean
  /** The choices of the followed fields for which the list was asked; unset while it is still to be made. */
  listedFor?: string
  listing?: Promise<void>
  /** The same of the list that is there, and the day on which it was read. */
  madeFor?: string
  madeOn?: string
  /** Of the followed fields, the one that the user changed last. */
  changed?: Name
}

const keysOf = (choices: Choice[]) => choices.map(({ key }) => key)

/** A choice that is no longer offered goes, or one zone would be sent with another's territories. */
function chosenAmong(offered: string[], kind: ListField['kind'], chosen: string[]) {
  if (kind === 'fixed') return offered
  const kept = chosen.filter((key) => offered.includes(key))
  return kind === 'single' && !kept.length ? offered.slice(0, 1) : kept
}

/** Of a list that is read again. What is chosen stays on offer: the screen shows it, and Apply alone must change nothing. */
function withChosen<Name extends string>({ choices, chosen }: FilterControl<Name>, offered: Choice[]) {
  const known = keysOf(offered)
  return [...offered, ...choices.filter(({ key }) => chosen.includes(key) && !known.includes(key))]
}

function selectionOf<Name extends string>({ field, choices, chosen }: FilterControl<Name>) {
  if (chosen.length || field.kind === 'date') return ArrayToCommaSep(chosen, '', 'NA')
  return ArrayToCommaSep(field.widens ? choices : [], 'key', field.emptyIsNone ? '' : 'NA')
}

/** A selection that a screen has without the dialog. */
export type Beginning<Name extends string> = () => Partial<FilterSelection<Name>>

/**
 * A start with all that is offered narrows nothing, and reads so. "optional" has no other way to hold several. Who has
 * a single place finds it chosen, and goes on below it.
 */
function startAmong(offered: string[], kind: ListField['kind'], start: string[]) {
  const chosen = chosenAmong(offered, kind, start)
  const isUnnarrowed = chosen.length > 1 && (kind !== 'multiple' || chosen.length === offered.length)
  return kind !== 'fixed' && isUnnarrowed ? [] : chosen
}

/** What a filter dialog lists and what is chosen in it. It outlives the dialog's openings. */
export function createFilterForm<Name extends string>(
  describe: FilterDescription<Name>,
  first: Beginning<Name> = () => ({}),
  shown = first,
) {
  const controls = shallowRef<FilterControl<Name>[]>([])
  let isChanged = false
  let begunOn = ''
  let applied: ReturnType<typeof noteChoices> | undefined

  const byName = <Value>(valueOf: (control: FilterControl<Name>) => Value) =>
    Object.fromEntries(controls.value.map((control) => [control.name, valueOf(control)])) as Record<
      Name,
      Value
    >

  /** Whoever needs a list that is being read waits for it too. */
  function list(control: FilterControl<Name>) {
    const { field } = control
    if (field.kind === 'date') return
    const chosen = byName((other) => other.chosen)
    const listedFor = JSON.stringify(field.follows?.map((name) => chosen[name]) ?? [])
    if (control.listedFor !== listedFor) control.listing = read(control, field, chosen, listedFor)
    return control.listing
  }

  async function read(
    control: FilterControl<Name>,
    { offer, kind, begin }: ListField<Name>,
    chosen: Record<Name, string[]>,
    listedFor: string,
  ) {
    control.listedFor = listedFor
    try {
      const choices = await offer(chosen, control.changed)
      if (control.listedFor !== listedFor) return
      noteNames(control.name, choices)
      const isReadAgain = control.madeFor === listedFor
      control.choices = isReadAgain && kind !== 'fixed' ? withChosen(control, choices) : choices
      const offered = keysOf(control.choices)
      const begun = isReadAgain ? undefined : begin?.(offered, control.changed)
      if (!isReadAgain) control.isLocked = begun?.isLocked
      const among = begun || control.madeFor ? chosenAmong : startAmong
      // A selection was divided at every comma. Only the list tells which of its keys are names that hold one.
      const own = control.madeFor ? control.chosen : keysIn(control.chosen.join(), offered)
      control.chosen = among(offered, kind, begun?.chosen ?? own)
      control.madeFor = listedFor
      control.madeOn = TodayDate()
      // A new day's list stays, unlike what is chosen from it and never applied.
      if (!isChanged) applied?.states.set(control, { ...control })
    } catch (error) {
      if (control.listedFor === listedFor) control.listedFor = undefined
      goOn(error)
    }
  }

  function begin(selection: Partial<FilterSelection<Name>>) {
    begunOn = TodayDate()
    const fields = Object.entries(describe()) as [Name, FilterField<Name>][]
    controls.value = fields.map(([name, field]) => {
      const codes = selection[name] ?? 'NA'
      const chosen = codes === 'NA' ? (field.start ?? []) : codes.split(',')
      return shallowReactive({ name, field, choices: [], chosen })
    })
  }

  /** Makes every list that is missing or out of date. One that can't be read stays as it was until the next time. */
  async function update() {
    if (!controls.value.length) begin(shown())
    const lists = new Map<Name, Promise<void>>()
    for (const control of controls.value) lists.set(control.name, listAfter(control, lists))
    await Promise.all(lists.values())
  }

  /** Before a list opens: the chance to read one that has failed. Until it has been read once, it stays closed. */
  async function prepare(name: Name) {
    await update()
    if (!controls.value.find((control) => control.name === name)?.madeFor)
      throw new Handled(`${name} has no list`)
  }

  /** Only what a field follows holds it up. */
  async function listAfter(control: FilterControl<Name>, lists: Map<Name, Promise<void>>) {
    const { field } = control
    if (field.kind !== 'date') await Promise.all((field.follows ?? []).map((name) => lists.get(name)))
    await list(control)
  }

  /** Later choices don't reach what this gives back. */
  const noteChoices = () => ({
    day: begunOn,
    states: new Map(controls.value.map((control) => [control, { ...control }])),
  })

  function goBackTo({ day, states }: ReturnType<typeof noteChoices>) {
    begunOn = day
    for (const [control, state] of states) Object.assign(control, state, { listedFor: state.madeFor })
    controls.value = [...states.keys()]
  }

  /**
   * Days that nobody has chosen move along with the calendar. Those above a chosen one stay, as a period does before its
   * end, and so do all that the filter would refuse beside it.
   */
  function renewDays() {
    if (begunOn === TodayDate()) return
    begunOn = TodayDate()
    const fields = describe()
    const days = controls.value.filter(({ field }) => field.kind === 'date')
    const lastChosen = days.findLastIndex(({ field, chosen }) => String(chosen) !== String(field.start ?? []))
    const moving = days.slice(lastChosen + 1)
    const moved = byName((control) =>
      moving.includes(control) ? (fields[control.name].start ?? []) : control.chosen,
    )
    const isRefused = moving.some(({ name }) => 'refusal' in (fields[name].rule?.(moved) ?? {}))
    for (const control of days) {
      control.field = fields[control.name]
      if (!isRefused) control.chosen = moved[control.name]
    }
  }

  /** A phone keeps its screens open for days, and every day brings new customers. Without a connection the old lists do. */
  function renewLists() {
    const old = controls.value.filter(({ madeOn }) => madeOn && madeOn !== TodayDate())
    if (!old.length || !Config.isOnline()) return
    const fields = describe()
    for (const control of old) {
      const [field, ofToday] = [control.field, fields[control.name]]
      if (field.kind === 'date' || ofToday.kind === 'date') continue
      control.field = { ...field, offer: ofToday.offer }
      control.listedFor = undefined
    }
  }

  async function choose(name: Name, keys: string[]) {
    isChanged = true
    const control = controls.value.find((control) => control.name === name)!
    control.chosen = keys
    for (const other of controls.value) {
      if (other.field.kind !== 'date' && other.field.follows?.includes(name)) other.changed = name
    }
    const verdict = control.field.rule?.(byName(({ chosen }) => chosen))
    if (verdict && 'refusal' in verdict) {
      void showAlert(verdict.refusal)
      // An input is emptied only if it has been told of the value that it shows.
      await nextTick()
      control.chosen = []
    } else if (verdict) {
      for (const other of controls.value) other.chosen = verdict.set[other.name] ?? other.chosen
    }
    await update()
  }

  return {
    controls,
    update,
    prepare,
    choose,
    /** Forgets what was chosen and never applied, and the dates with which it began on an earlier day. */
    restore() {
      if (applied) {
        goBackTo(applied)
        renewDays()
        renewLists()
      } else if (isChanged || begunOn !== TodayDate()) controls.value = []
      isChanged = false
    },
    isApplied: () => !!applied,
    /** Whether anything was chosen since the opening. */
    isTouched: () => isChanged,
    /** Gives what makes the present choices those of the screen, once it shows them. */
    noteApplied() {
      const noted = noteChoices()
      return () => void (applied = noted)
    },
    /** As the screen first opened with. */
    startAfresh() {
      isChanged = true
      begin(first())
      return update()
    },
    reset() {
      controls.value = []
      applied = undefined
    },

    selection: (): FilterSelection<Name> => byName(selectionOf),
  }
}

export type FilterForm<Name extends string> = ReturnType<typeof createFilterForm<Name>>
