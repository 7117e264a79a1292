// What a row's block says about its request: its heading, and the screen that it opens.
import type { CategoryMap } from '@/core/categories'
import type { Blocks, ReturnRow } from '../contract'
import type { ReturnMode } from '../routes'

export interface ListedReturn extends ReturnRow {
  block: string
}

export const rowsByList = (categories: CategoryMap<Blocks | null>): Record<string, ListedReturn[]> =>
  Object.fromEntries(
    Object.entries(categories).map(([name, category]) => [
      name,
      Object.entries(category?.CategoryDetail ?? {}).flatMap(([block, { BlockDetail }]) =>
        BlockDetail.map((row) => ({ ...row, block })),
      ),
    ]),
  )

const HEADINGS = new Map([
  ['AwaitingfromSAP', 'Awaiting from SAP'],
  ['RejectedbySAP', 'Rejected by SAP'],
  ['ReceivedfromSAP', 'Received from SAP'],
  ['ForApproval', 'For Approval'],
  ['', 'For Approval'],
])

export const headingOf = (block: string) => HEADINGS.get(block) ?? block

export type Opening =
  { screen: 'awaiting' } | { screen: 'rejected' } | { screen: 'detail'; fType: ReturnMode; blockType: string }

export function openingOf(list: string, block: string): Opening {
  if (list !== 'MyPending')
    return { screen: 'detail', fType: 'view', blockType: block.replaceAll(' ', '_') || list }
  if (block === 'AwaitingfromSAP') return { screen: 'awaiting' }
  if (block === 'RejectedbySAP') return { screen: 'rejected' }
  if (block === 'ReceivedfromSAP') return { screen: 'detail', fType: 'add', blockType: list }
  return { screen: 'detail', fType: block === 'ForApproval' || !block ? 'approve' : 'view', blockType: list }
}
