import type { RequestList } from '@/core/approval'
import type { Route } from '@/core/route'
import type { Tone } from '../tone'

/** How a request shows in its list. The search looks in `code` and `name`. */
export interface RequestLine {
  code: string
  name: string
  /** After the code: dates, places, people. */
  details: string[]
  /** An amount, ready to be shown. */
  figure?: string
  status?: { text: string; tone: Tone }
}

export interface RequestListsDescription<Key extends string, Row> {
  route: Route
  title: string
  /** The lists' captions, in their order. The screen opens on the first list that isn't empty. */
  lists: Record<Key, string>
  read(): Promise<Record<NoInfer<Key>, Row[]>>
  lineOf(row: Row): RequestLine
  open(row: Row): Promise<unknown>
  create?: { label: string; open(): unknown }
}

/** For the flows that have just the lists of the approval chain. */
export const APPROVAL_LISTS: Record<RequestList, string> = {
  MyPending: 'My Pending',
  InProgress: 'In Progress',
  UnActioned: 'Unactioned',
  Actioned: 'Actioned',
  Completed: 'Completed',
  Rejected: 'Rejected',
}
