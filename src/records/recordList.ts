import { computed, reactive, shallowRef } from 'vue'
import { TodayDate, isEarlierDay } from '@/core/dates'
import { showAlert } from '@/core/feedback'
import { useLoader } from '@/core/loader'
import { ServiceFailure } from '@/core/service'
import { contains, ungroupedName } from '@/core/text'
import type { ListDescription, ListRequest, PlaceSelection } from './description'

/** What a `RecordList` holds and asks for. Its filter starts afresh whenever the user's own places come back. */
export function createRecordList<Row>(list: ListDescription<Row>, resetFilter: () => void) {
  const { data: rows, state, load } = useLoader(list.read)
  const texts = reactive(list.searches.map(() => ''))
  /** The position of the one search field that narrows the list. */
  const activeSearch = shallowRef<number>()
  /** As the fields show them. */
  const dates = reactive({ from: '', to: '' })
  let places: Pick<ListRequest, 'territories' | 'selection'>
  const days = shallowRef<Pick<ListRequest, 'from' | 'to'>>()

  const shown = computed(() => {
    const all = rows.value ?? []
    if (activeSearch.value === undefined) return all
    const { members, inputmode } = list.searches[activeSearch.value]!
    const text = texts[activeSearch.value]!
    const sought = inputmode === 'tel' ? ungroupedName(text) : text
    return all.filter((row) => members.some((member) => contains(row[member], sought)))
  })

  function dropSearch() {
    activeSearch.value = undefined
    list.searches.forEach(({ keepsText }, position) => keepsText || (texts[position] = ''))
  }

  /** A refusal leaves no rows; for want of an answer they stay. */
  async function read() {
    const today = TodayDate()
    // Not once the rows have come: the user may be searching by then.
    dropSearch()
    try {
      days.value = { from: dates.from || today, to: dates.to || today }
      await load({ ...places, ...days.value })
    } catch (error) {
      if (error instanceof ServiceFailure && error.isRefusal && state.value === 'failed')
        rows.value = undefined
      throw error
    }
  }

  function takeOwnPlaces() {
    places = { territories: list.ownTerritories() }
    resetFilter()
  }

  function enter() {
    takeOwnPlaces()
    dates.from = dates.to = list.dates?.startsEmpty ? '' : TodayDate()
    return read()
  }

  async function apply(selection: PlaceSelection) {
    const territories = await list.territoriesOf(selection)
    if (territories === undefined) return
    places = { territories, selection }
    await read()
  }

  function readDates() {
    if (list.dates?.kind === 'range' && !(dates.from && dates.to))
      return showAlert('Please choose both dates.')
    if (list.dates?.forgetsFilter) takeOwnPlaces()
    return read()
  }

  /** One end of a range that passes the other takes it along. */
  async function setDate(end: 'from' | 'to', date: string) {
    dates[end] = date
    const isSingle = list.dates?.kind !== 'range'
    if (isSingle || isEarlierDay(dates.to, dates.from)) dates.from = dates.to = date
    if (isSingle) await readDates()
  }

  function search(position: number, text: string) {
    texts.fill('')
    texts[position] = text
    activeSearch.value = position
  }

  /** What the list shows within the filter. */
  const shownOf = computed(() => [days.value, activeSearch.value, texts])

  return {
    rows,
    shown,
    shownOf,
    state,
    texts,
    activeSearch,
    dates,
    enter,
    apply,
    read,
    readDates,
    setDate,
    search,
  }
}
