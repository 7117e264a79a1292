// The approval chain of every workflow: who is next, who may see and decide, and where a request stands for whom.
import { APPROVAL, type ApprovalRow, type RequestList } from '@/core/approval'
import type { Category } from '@/core/categories'
import {
  dateText,
  holderOf,
  type Company,
  type Day,
  type Employee,
  type Level,
  type Territory,
} from '../company'
import { forbid, notFound, refuse } from './handler'

interface Step {
  approver: Employee
  decision?: { isApproved: boolean; day: Day; reason: string; category?: string }
}

export interface Approval {
  requester: Employee
  steps: Step[]
}

/** A feature's own record of a request. */
export interface Approvable {
  approval: Approval
}

const FIELD_LEVELS: Level[] = ['Territory', 'Region', 'Zone']

function isAbove(approver: Employee, requester: Employee) {
  const rank = ({ level }: Employee) => (level === 'All' ? Infinity : FIELD_LEVELS.indexOf(level))
  return !FIELD_LEVELS.includes(approver.level) || rank(approver) > rank(requester)
}

/**
 * The chain of those who hold the roles for the territory. Field managers who don't stand above the requester
 * are left out, and nobody approves his own request: the managing director, or for him the VP, takes that step.
 */
export function startApproval(
  company: Company,
  requester: Employee,
  territory: Territory,
  roles: readonly string[],
): Approval {
  const holder = (role: string) => holderOf(company, role, territory.id) ?? []
  const approvers = roles
    .flatMap(holder)
    .filter((approver) => isAbove(approver, requester))
    .flatMap((approver) =>
      approver === requester ? holder(requester.role === 'MD' ? 'VP' : 'MD') : approver,
    )
  const chain = approvers.length ? approvers : [holder('VP')].flat()
  return { requester, steps: [...new Set(chain)].map((approver) => ({ approver })) }
}

/** Replaces the steps after the present one with those of `next` that the request hasn't been through. */
export function reroute(approval: Approval, next: Approval) {
  const kept = approval.steps.filter((step) => step.decision || step === presentStep(approval))
  const isNew = (step: Step) => kept.every(({ approver }) => approver !== step.approver)
  approval.steps = [...kept, ...next.steps.filter(isNew)]
}

export const rejectionOf = ({ steps }: Approval) =>
  steps.find(({ decision }) => decision?.isApproved === false)?.decision

const presentStep = (approval: Approval) =>
  rejectionOf(approval) ? undefined : approval.steps.find(({ decision }) => !decision)

export const presentApprover = (approval: Approval) => presentStep(approval)?.approver

export function outcomeOf(approval: Approval): 'pending' | 'approved' | 'rejected' {
  if (rejectionOf(approval)) return 'rejected'
  return presentStep(approval) ? 'pending' : 'approved'
}

/** "Pending with RSM", "Approved" or "Rejected". */
export function statusTextOf(approval: Approval) {
  const approver = presentApprover(approval)
  if (approver) return `Pending with ${approver.role}`
  return rejectionOf(approval) ? 'Rejected' : 'Approved'
}

export const mayDecide = (user: Employee, approval: Approval) => presentApprover(approval) === user

export const mayFollow = (user: Employee, { requester, steps }: Approval) =>
  requester === user || steps.some(({ approver }) => approver === user)

/** The request, for its requester and its approvers. Refuses everybody else. */
export function followed<Request extends Approvable>(user: Employee, request: Request | undefined): Request {
  if (!request) notFound()
  return mayFollow(user, request.approval) ? request : forbid()
}

/** Refuses everybody but the present approver. Call it before anything of the request is changed. */
export function stepToDecide(user: Employee, approval: Approval): Step {
  const step = presentStep(approval)
  if (step?.approver === user) return step
  // His screen is older than a decision, perhaps his own on another phone: he needs the reason in words.
  const isOver = !step || approval.steps.some(({ approver, decision }) => approver === user && decision)
  if (isOver && mayFollow(user, approval)) refuse('This request has already been decided.')
  return forbid('The request is not waiting for your decision.')
}

/** Gives the outcome, which is "approved" only after the last step. */
export function approve(user: Employee, approval: Approval, day: Day) {
  stepToDecide(user, approval).decision = { isApproved: true, day, reason: '' }
  return outcomeOf(approval)
}

export function reject(
  user: Employee,
  approval: Approval,
  day: Day,
  reason: string | undefined,
  { category, isReasonOptional }: { category?: string; isReasonOptional?: boolean } = {},
) {
  const step = stepToDecide(user, approval)
  if (!reason && !isReasonOptional) refuse('A rejection needs its reason.')
  step.decision = { isApproved: false, day, reason: reason ?? '', category }
}

/** For sample requests: approves up to `approvals` steps and then, given a reason, rejects at the next. */
export function playApproval(approval: Approval, day: Day, approvals: number, rejection?: string) {
  for (const { approver } of approval.steps.slice(0, approvals)) approve(approver, approval, day)
  const next = presentApprover(approval)
  if (next && rejection) reject(next, approval, day, rejection)
}

/** Nothing for a user who doesn't follow the request. */
export function listFor(user: Employee, approval: Approval): RequestList | undefined {
  if (!mayFollow(user, approval)) return undefined
  const outcome = outcomeOf(approval)
  if (outcome !== 'pending') return outcome === 'approved' ? 'Completed' : 'Rejected'
  if (mayDecide(user, approval)) return 'MyPending'
  if (approval.requester === user) return 'InProgress'
  return approval.steps.some((step) => step.approver === user && step.decision) ? 'Actioned' : 'UnActioned'
}

/** The user's lists, each with the last of `requests` first. */
export function listsFor<Request extends Approvable, Row>(
  user: Employee,
  requests: Iterable<Request>,
  rowOf: (request: Request) => Row,
) {
  const lists: Record<RequestList, Row[]> = {
    MyPending: [],
    InProgress: [],
    UnActioned: [],
    Actioned: [],
    Completed: [],
    Rejected: [],
  }
  for (const request of [...requests].reverse()) {
    const list = listFor(user, request.approval)
    if (list) lists[list].push(rowOf(request))
  }
  return lists
}

/** Lists in the form of the summaries that answer with categories. */
export const categoriesOf = <Row>(lists: Record<string, Row[]>): Category<Row[]>[] =>
  Object.entries(lists).map(([CategoryName, rows]) => ({
    CategoryName,
    Count: rows.length,
    CategoryDetail: rows,
  }))

/** The `Approval_Heirarchy` of a reply. */
export function approvalRowsOf(approval: Approval): ApprovalRow[] {
  return approval.steps.map((step, index) => ({
    Approver_Name: step.approver.name,
    Approver_Level: index + 1,
    Approver_Role: step.approver.role,
    ...standingOf(step, approval),
    Approved_Date: step.decision ? dateText(step.decision.day) : '',
  }))
}

function standingOf(step: Step, approval: Approval) {
  if (step.decision?.isApproved) return { Status: APPROVAL.approved, Status_Desc: 'Approved' }
  if (step.decision) return { Status: APPROVAL.rejected, Status_Desc: 'Rejected' }
  if (step === presentStep(approval)) return { Status: APPROVAL.present, Status_Desc: 'Pending' }
  return { Status: APPROVAL.later, Status_Desc: rejectionOf(approval) ? 'Not reached' : 'Waiting' }
}
