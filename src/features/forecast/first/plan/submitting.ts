// A plan's submit, with its two dialogs: the percentages of the later months, and a last question.
import { Handled } from '@/core/failures'
import { showDone } from '@/core/feedback'
import { toNumber } from '@/core/money'
import { notSavedText, useSharedRecord } from '@/core/sharedRecord'
import { textOr } from '@/core/text'
import { openDialog } from '@/ui/dialogs/dialogs'
import type { PlanKey } from '../../contract'
import { readPlan, submitPlan } from '../changes'
import type { Percentages, Planned, PlannedView } from '../contract'
import { LATER_MONTHS } from '../figures'
import { quantitiesOf } from '../records'
import { FLAG, allowSubmit } from '../rights'
import FcWarningDialog from './FcWarningDialog.vue'
import MonthPercentagesDialog from './MonthPercentagesDialog.vue'

const SUBMITTED = 'The forecast has been submitted.'

interface Submission {
  key: PlanKey
  /** As it is on show. */
  plan: Planned
  view: PlannedView
  role: string
  mayChange: boolean
  /** What the last question names beside the percentages. */
  facts: Record<string, string>
}

const sentBackFor = ({ Overall_Status_Flag, Location_Info: [info] }: Planned) =>
  Number(Overall_Status_Flag) === FLAG.rejected ? (info?.Location_Comment ?? '') : undefined

const linesOf = (plan: Planned) => JSON.stringify(quantitiesOf(plan))

/** After "failed" the plan on show may be out of date. Gives nothing if the user has sent nothing. */
export async function askAndSubmit({ key, plan: shown, view, role, mayChange, facts }: Submission) {
  const isSentAsShown = view.Product_Type === 'SKU' && view.Conversion === 'KGLTR'
  /** In kilograms or litres, as it is sent. */
  let plan = isSentAsShown ? shown : undefined
  let chosen: Percentages
  let reply: string | undefined
  let failure: unknown

  /** Where it has what the user hasn't seen, it goes out under the saving that he has seen, and the service refuses it. */
  async function readAgain() {
    const present = await readPlan(key)
    const isSeen = !!plan && linesOf(present) === linesOf(plan)
    return (plan = isSeen ? present : { ...present, Saving_Code: (plan ?? shown).Saving_Code })
  }

  /** After a lost submit, the plan that was read has the percentages that went with it. */
  const notSaved = () =>
    LATER_MONTHS.filter((month) => toNumber(plan![`${month}_PCT`]) !== toNumber(chosen[`${month}_PCT`])).map(
      (month) => `${plan![`${month}_Month`]}: ${chosen[`${month}_PCT`]}%`,
    )

  const shared = useSharedRecord({
    sheet: {},
    read: async () => ({ record: await readAgain() }),
    entered: () => plan!,
    show: () => {},
    submit: {
      sentBackFor: ({ record }) => sentBackFor(record),
      // Whoever may still submit it does no harm by sending it again.
      isSubmitted: ({ record }) => !allowSubmit(role, record),
      onSuccess: () => void showDone(reply ?? SUBMITTED + notSavedText(notSaved())),
    },
  })
  shared.settle({ record: shown })

  const send = async (plan: Planned) =>
    void (reply = textOr((await submitPlan(key, plan, chosen)).Data, SUBMITTED))

  /** The percentages stay open beneath, until the service has accepted them. */
  async function confirm(percentages: Percentages) {
    chosen = percentages
    const { N_Month, NN_Month, Month } = shown
    const later = {
      [N_Month]: `${chosen.N_PCT}% of ${Month}`,
      [NN_Month]: `${chosen.NN_PCT}% of ${Month}`,
    }
    const isSubmitted = await openDialog(
      FcWarningDialog,
      { facts: { ...facts, ...later } },
      {
        send: () =>
          shared.submit(send).catch((error: unknown) => {
            throw (failure = error)
          }),
        reread: async () => false,
      },
    )
    if (!isSubmitted) throw failure ?? new Handled('The submit was not confirmed')
  }

  const isSubmitted = await openDialog(
    MonthPercentagesDialog,
    { plan: shown, mayChange },
    // Its totals are those of the plan as it was.
    { send: confirm, reread: async () => false },
  )
  if (isSubmitted) return 'submitted'
  return failure ? 'failed' : undefined
}
