import type { Ref } from 'vue'
import type { Rows } from '@/core/entered'
import { useSharedRecord } from '@/core/sharedRecord'

interface Deletion<Plan, Row> {
  /** What a message calls them and their quantities. */
  rows: Rows<Row>
  /** Those that go. */
  rowsOf: (plan: Plan) => Row[]
  read: () => Promise<Plan>
  send: () => Promise<unknown>
}

/** Takes rows out of the plan on show, but not with a quantity that the user hasn't seen. */
export async function deleteSeen<Plan, Row>(
  shown: Ref<Plan | undefined>,
  { rows, rowsOf, read, send }: Deletion<Plan, Row>,
) {
  const presentOf = (plan: Plan) => ({ plan, record: { rows: rowsOf(plan) } })
  const shared = useSharedRecord<{ rows: Row[] }, ReturnType<typeof presentOf>>({
    sheet: { lists: { rows: () => rows } },
    read: async () => presentOf(await read()),
    entered: () => ({ rows: [] }),
    show: ({ plan }) => (shown.value = plan),
  })
  shared.settle(presentOf(shown.value!))
  await shared.save(send)
}
