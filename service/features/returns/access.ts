// Finds what a request names, for a user who may see or change it.
import type { Employee } from '../../company'
import { forbid, notFound, type Context } from '../../server/handler'
import { follows, type Line, type SalesReturn } from './records'
import { waitsFor } from './replies'
import { returnsOf } from './samples'

export function followedReturn({ company, user }: Context, code: string | undefined) {
  const request = returnsOf(company).requests.get(String(code)) ?? notFound('There is no such request.')
  return follows(user, request) ? request : forbid()
}

/** The user's own, the newest first. */
export const followedReturns = ({ company, user }: Context, isIpt: boolean) =>
  [...returnsOf(company).requests.values()]
    .filter((request) => follows(user, request) && !!request.toCustomer === isIpt)
    .reverse()

type LineNames = Record<'Parent_Request_Code' | 'Invoice_Number' | 'Material_Code', string>

export function lineNamed(context: Context, names: LineNames) {
  const request = followedReturn(context, names.Parent_Request_Code)
  const line = request.lines.find(
    ({ invoice, material }) =>
      invoice.number === names.Invoice_Number && material.code === names.Material_Code,
  )
  return { request, line: line ?? notFound('The request has no such line.') }
}

/** By its number: a position says nothing once another batch has been deleted. */
export function batchNamed(context: Context, names: LineNames & { Batch_Number: string }) {
  const { request, line } = lineNamed(context, names)
  const batch = line.batches.find(({ number }) => number === names.Batch_Number)
  return { request, line, batch: batch ?? notFound('The line has no such batch.') }
}

/** Before the submit only its requester sees a request at all. */
export function checkUnsubmitted({ stage }: SalesReturn) {
  if (stage !== 'received') forbid('The request can no longer, or not yet, be filled in.')
}

export function checkMayChange(user: Employee, request: SalesReturn, line: Line) {
  if (!waitsFor(user, line)) checkUnsubmitted(request)
}
