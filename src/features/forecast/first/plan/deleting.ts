import type { Ref } from 'vue'
import { useSharedRecord } from '@/core/sharedRecord'
import { saveEntries, showSaved } from '../changes'
import type { EditSelection, Planned, PlannedView, SkuDetail } from '../contract'
import { ENTRY_SHEET, lineOf, type EntryLine } from '../entrySheet'
import { getEditPlannedData } from '../ForecastDao'
import { copyOf } from '../onDevice'
import { withoutEntry } from '../records'

interface ShownPlan {
  view: PlannedView
  plan: Planned
}

const linesOf = ({ view, plan }: ShownPlan, codes: readonly string[]) =>
  plan.Planned_Material_Data.filter(({ Product_Code }) => codes.includes(Product_Code)).map((row) =>
    lineOf({ ...row, Material_Code: row.Product_Code, Material_Name: row.Product_Name }, view.Conversion),
  )

/** Takes SKUs out of the plan on show, but not with a quantity that the user hasn't seen. */
export async function deleteSkus(
  selection: EditSelection,
  shown: Ref<ShownPlan | undefined>,
  read: () => Promise<ShownPlan>,
) {
  let skus: SkuDetail[]
  const readSkus = async () =>
    void (skus = (await getEditPlannedData({ ...selection, Conversion: 'CASES' })).Material_Data)
  const send = () => saveEntries(shown.value!.plan, skus.map(withoutEntry), 'CASES')

  if (copyOf(selection)) {
    await readSkus()
    return send()
  }
  const codes = selection.Material_Code.split(',')
  const withLines = (plan: ShownPlan) => ({ ...plan, record: { skus: linesOf(plan, codes) } })
  const shared = useSharedRecord<{ skus: EntryLine[] }, ReturnType<typeof withLines>>({
    sheet: ENTRY_SHEET,
    async read() {
      const [present] = await Promise.all([read(), readSkus()])
      return withLines(present)
    },
    entered: () => ({ skus: [] }),
    show: ({ view, plan }) => (shown.value = { view, plan }),
  })
  shared.settle(withLines(shown.value!))
  showSaved(await shared.save(send))
}
