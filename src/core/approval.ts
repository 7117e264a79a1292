/** An item of `Approval_Heirarchy`. */
export interface ApprovalRow {
  Approver_Name: string
  Approver_Level: string | number
  Approver_Role: string
  /** One of `APPROVAL`, as a number or its text. */
  Status: string | number
  Status_Desc: string
  Approved_Date: string
}

export const APPROVAL = { later: 0, present: 1, approved: 2, rejected: 3 } as const

/**
 * Where a request stands for one user. While it is under way: `MyPending` waits for his decision, `InProgress`
 * is his own, `UnActioned` has yet to reach him and `Actioned` has passed him.
 */
export type RequestList = 'MyPending' | 'InProgress' | 'UnActioned' | 'Actioned' | 'Completed' | 'Rejected'

/** The shape of a reply that holds them. */
export const REQUEST_LIST_ROWS = {
  MyPending: 'rows',
  InProgress: 'rows',
  UnActioned: 'rows',
  Actioned: 'rows',
  Completed: 'rows',
  Rejected: 'rows',
} as const
