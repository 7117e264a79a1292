import { reactive } from 'vue'
import { showAlert } from '@/core/feedback'

export interface MeasureItem {
  Title: string
  enabled: boolean
  Seq_Number: string
}

const MOST_MEASURES = 12

/** Titles that the user ticks and puts in order. The first `fixed` of them stay where they are. */
export function createSequence(titles: readonly string[], ticked = titles, fixed = 0) {
  const items = reactive<MeasureItem[]>(
    titles.map((Title) => ({ Title, enabled: ticked.includes(Title), Seq_Number: '' })),
  )
  const mayMove = (place: number, step: 1 | -1) =>
    Math.min(place, place + step) >= fixed && place + step < items.length

  return {
    items,
    mayMove,
    move(place: number, step: 1 | -1) {
      if (mayMove(place, step)) items.splice(place + step, 0, ...items.splice(place, 1))
    },
    tick: (item: MeasureItem) => void (item.enabled = !item.enabled),
    chosen: () => items.filter(({ enabled }) => enabled).map(({ Title }) => Title),
    /** The order stays. */
    reset: () => items.forEach((item) => (item.enabled = ticked.includes(item.Title))),
  }
}

export type Sequence = ReturnType<typeof createSequence>

export function selectCheckBox(sequence: Sequence, item: MeasureItem) {
  if (item.enabled || sequence.chosen().length < MOST_MEASURES) return sequence.tick(item)
  void showAlert('You cant sequence more then 12 items')
}

export function SelectLiveChange({ items }: Sequence, item: MeasureItem, text: string, numberExists: string) {
  if (Number.isNaN(Number(text))) void showAlert('Please Enter only Numerics')
  const isTaken = !!text && items.some((other) => other !== item && other.Seq_Number === text)
  if (isTaken) void showAlert(numberExists)
  item.Seq_Number = isTaken ? '' : text
}
