/** The runs of neighbours with the same text. Items without one belong to none. */
export function groupsOf<Item>(items: readonly Item[], textOf: (item: Item) => string | undefined) {
  const runs: { start: number; count: number; text: string | undefined }[] = []
  items.forEach((item, start) => {
    const text = textOf(item)
    const last = runs.at(-1)
    if (last && last.text === text) last.count++
    else runs.push({ start, count: 1, text })
  })
  return runs.filter(({ text }) => text)
}
