import type { Ref } from 'vue'
import { deleteSeen } from '@/planning/deleteSeen'
import { saveEntries, showSaved } from '../changes'
import type { EditSelection, Planned, PlannedView, SkuDetail } from '../contract'
import { ENTRY_SHEET, lineOf } from '../entrySheet'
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
  await deleteSeen(shown, {
    rows: ENTRY_SHEET.lists.skus(),
    rowsOf: (plan) => linesOf(plan, codes),
    async read() {
      const [present] = await Promise.all([read(), readSkus()])
      return present
    },
    send,
  })
  showSaved()
}
