import { reactive, shallowRef } from 'vue'
import { textsOf, valuesOf } from '@/core/entered'
import { showAlert } from '@/core/feedback'
import type { Handover } from '@/core/handover'
import { useLoader } from '@/core/loader'
import { askBeforeLeaving, goBackTo, orGoBack } from '@/core/navigation'
import type { Route } from '@/core/route'
import { afterRefusal } from '@/core/service'
import { lostText, useSharedRecord } from '@/core/sharedRecord'
import { userData } from '@/core/user'
import type { PlanKey } from '../contract'
import { copyOf, getPlannedSKUData } from '../ForecastDaoNew'
import { SKU_VIEW } from '../grid/view'
import { ForecastSummaryPageModel, openPlan, type ForecastSelection, type OpenPlan } from '../handovers'
import { tellChange } from '../plan/offlineSwitch'
import { ForecastPlannedProductSKU } from '../routes'
import { mayChangePlan, whyClosed } from '../status'
import { isChanged, type Entry } from './entries'
import { entrySheet, type EnteredLines } from './entrySheet'

export function useEntries<Request extends PlanKey & { Request_Code: string }, Field extends string>(
  route: Route,
  read: (request: Request) => Promise<Entry<Field>[]>,
) {
  const {
    data: entries,
    state,
    load,
    clear,
  } = useLoader(async (request: Request) => reactive(await read(request)) as Entry<Field>[])
  /** From which the user has come. */
  const plan = shallowRef<OpenPlan>()
  let asked: Request

  /** Gives what both entry screens ask with, and the codes that they were handed. */
  function begin(
    selected: Handover<ForecastSelection>,
    route: { Territory_Code: string; View_Type: string },
  ) {
    clear()
    plan.value = orGoBack(openPlan.value)
    const { Product: codes, ...selection } = orGoBack(selected.value)
    const { Employee_Code, Role: Employee_Role } = userData.value
    const { Territory_Code, View_Type: Type } = route
    return { codes, request: { Territory_Code, Employee_Code, Employee_Role, Type, ...selection } }
  }

  const own = (): EnteredLines<Field> => ({ entries: entries.value! })
  const sheet = entrySheet<Field>()
  const shared = useSharedRecord({
    sheet,
    read: async () => ({ record: { entries: await read(asked) } }),
    entered: own,
    // It is the same list as before, in which the user keeps his place.
    show: ({ record }) => entries.value!.splice(0, Infinity, ...record.entries),
  })
  askBeforeLeaving(route, {
    unfinished: "This forecast isn't saved.",
    isFilled: () => !!entries.value && shared.isChanged(),
  })

  async function getPageData(request = asked) {
    await load((asked = request))
    shared.settle({ record: own() })
  }

  /** What was typed stays, as long as it can still be saved. */
  async function readStatus() {
    const { Territory_Code, Month, Year } = asked
    const { Employee_Code } = userData.value
    const { Employee_Role } = ForecastSummaryPageModel.value!
    const key = { Territory_Code, Month, Year, Employee_Code, Employee_Role }
    const { Overall_Status } = await getPlannedSKUData({ ...key, ...SKU_VIEW })
    if (mayChangePlan(Employee_Role, Overall_Status)) return
    plan.value = { ...plan.value!, closed: whyClosed(Employee_Role, Overall_Status) }
    const typed = valuesOf(own(), sheet)
    await getPageData()
    const lost = lostText(textsOf(typed, valuesOf(own(), sheet)))
    if (lost) void showAlert(lost)
  }

  return {
    plan,
    entries,
    state,
    begin,
    getPageData,

    /** The fields that a save has beside its records. */
    change() {
      const { Territory_Code, Month, Year, Request_Code } = asked
      return {
        Save_Type: 'SAVE' as const,
        Territory_Code,
        Requester: userData.value.Employee_Code,
        Month,
        Year,
        Request_Code,
      }
    },

    /** Sends what the user has changed. `send` may give how many SKUs have left the plan. */
    async save(send: (changed: Entry<Field>[]) => Promise<number | void>) {
      if (!shared.isChanged()) return goBackTo(ForecastPlannedProductSKU)
      let skusGone: number | void = 0
      async function write({ entries }: EnteredLines<Field>) {
        const changed = entries.filter(isChanged)
        if (changed.length) skusGone = await send(changed)
      }
      let note = ''
      // The device can't know what others have saved.
      if (copyOf(asked)) {
        await write(own())
        shared.settle({ record: own() })
      } else note = await shared.save(write).catch(afterRefusal(readStatus))
      tellChange(asked, 'Saved successfully!' + note, skusGone)
      goBackTo(ForecastPlannedProductSKU)
    },
  }
}
