import { hasGstinShape, hasZSecondLast, isGstinOfState } from '@/core/taxNumbers'
import type { CustomerFacts } from '../contract'

type Holder = Pick<CustomerFacts, 'gstNo' | 'IsVerified'>

/** Whether a customer gets the mark of a verified GSTIN. */
export const isGstinVerified = ({ gstNo, IsVerified }: Holder) => !!gstNo && Number(IsVerified) === 1

/** The verification list that a customer stands in. A GSTIN is unverified only where the service says so. */
export function gstinListOf({ gstNo, IsVerified }: Holder) {
  if (!gstNo) return 'noGST'
  return IsVerified != null && Number(IsVerified) === 0 ? 'unVerified' : 'Verified'
}

/** What is wrong with a GSTIN that is to be recorded, if anything. */
export function gstinProblem(gstNo: string, stateGstCode: string | number | undefined, hasDocument: boolean) {
  if (!hasGstinShape(gstNo)) return 'Please enter valid GSTIN number!'
  if (!hasZSecondLast(gstNo)) return 'Second last digit should be Z only.'
  if (!isGstinOfState(gstNo, stateGstCode)) return 'First two digit should be match with state code.'
  if (!hasDocument) return 'Please upload GSTIN document!'
}
