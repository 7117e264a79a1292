/*
 * Gives the support team its calls for creating users, looking them up and assigning lines of
 * business and territories. forSupport puts the role check before each answer, and the corrections
 * of returns use it too. A new user starts without lines or territories, which AssignLOB fills in
 * later. Employees are changed in place, after the checks of the call have passed.
 */
import { SHORTEST_FIRST_PASSWORD } from '@/core/password'
import { isEmailAddress } from '@/core/validators'
import type { SupportService } from '@/features/support/contract'
import { employeeByEmail, territoriesOf, userRecordOf, type Company, type Employee } from '../../company'
import { forbid, ok, refuse, type Context, type Handler, type Handlers } from '../../server/handler'

/**
 * The actor names the request field with the asker's own code. It stays null for AssignLOB, whose
 * Employee_Code is the employee to be changed. NoInfer keeps this name from taking part in
 * inferring the request type.
 */
export function forSupport<Request, Reply>(
  answer: Handler<Request, Reply>['answer'],
  actor: NoInfer<Handler<Request, Reply>['actor']> = null,
): Handler<Request, Reply> {
  return {
    actor,
    answer: (request, context) =>
      context.user.role === 'Support'
        ? answer(request, context)
        : forbid('Only the support team may do this.'),
  }
}

/** "asha.rao@..." is Asha Rao. */
const nameIn = (email: string) =>
  email
    .slice(0, email.lastIndexOf('@'))
    .replace(/[._-]+/g, ' ')
    .replace(/\b\w/g, (letter) => letter.toUpperCase())

/** A seller who sees nothing until lines and territories are assigned to him. */
const newcomer = ({ employees }: Company, email: string): Employee => ({
  code: String(Math.max(...employees.map(({ code }) => Number(code))) + 1),
  name: nameIn(email),
  email,
  mobile: '',
  role: 'TI',
  level: 'Territory',
  lobs: [],
  territories: new Set(),
  active: true,
  otherRoles: [],
  requestsReturns: false,
  approvesReturns: false,
})

function employeeNamed({ company }: Context, codeOrEmail = '') {
  const employee =
    company.employees.find(({ code }) => code === codeOrEmail) ?? employeeByEmail(company, codeOrEmail)
  return employee ?? refuse('No employee has this Email Id or User Id.')
}

/** The keys of a comma list, of which there must be some, and none but those offered. */
function keysAmong(offered: readonly { id: string }[], list: string | undefined, refusal: string) {
  // Without a list the set is empty, which is refused. Duplicates fall away, so "02,02,05" gives
  // 02 and 05, but blanks aren't trimmed: "02, 05" is refused for its second key.
  const keys = [...new Set(list?.split(','))]
  return keys.length && keys.every((key) => offered.some(({ id }) => id === key)) ? keys : refuse(refusal)
}

export const support: Handlers<SupportService> = {
  'Login/UserCreation': forSupport(({ Email = '', Pwd = '' }, { company, accounts }) => {
    if (!isEmailAddress(Email)) refuse('This is not an e-mail address.')
    if (employeeByEmail(company, Email)) refuse('A user with this Email Id already exists.')
    if (Pwd.length < SHORTEST_FIRST_PASSWORD)
      refuse(`The password needs at least ${SHORTEST_FIRST_PASSWORD} characters.`)
    // The forced change sends the old password without them, so it could never be replaced.
    if (Pwd !== Pwd.trim()) refuse('The password may not begin or end with a blank.')

    // newcomer takes the highest code plus one, so 1001 and 1007 lead to 1008. Every employee's
    // code must therefore read as a number.
    const employee = newcomer(company, Email.toLowerCase())
    company.employees.push(employee)
    accounts.open(employee, Pwd)
    return ok(null)
  }),

  'Support/GetEmployee': forSupport((request, context) =>
    ok(userRecordOf(context.company, employeeNamed(context, request.Employee))),
  ),

  'Support/AssignLOB': forSupport(({ Employee_Code, Role_Type, LOB, Region, Territory }, context) => {
    const { company, user } = context
    const employee = employeeNamed(context, Employee_Code)
    const lobs = keysAmong(company.lobs, LOB, 'The lines of business are not known.')
    if (Role_Type === 'Marketing') {
      // Only territories that territoriesOf gives for the support user in this region may be
      // assigned. Other role types skip this step and keep the employee's territories.
      const offered = territoriesOf(company, user, { Region })
      employee.territories = new Set(
        keysAmong(offered, Territory, 'The territories do not lie in these regions.'),
      )
    }
    // Set last, so that refused territories leave the old lines in place too.
    employee.lobs = lobs
    return ok(null)
  }),
}
