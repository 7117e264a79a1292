import { randomBytes, randomInt, scryptSync, timingSafeEqual } from 'node:crypto'
import type { Employee } from '../company'

export const SAMPLE_QUESTION = 'In which city is the head office?'

export interface AccountSettings {
  password: string
  answer: string
  onMail?: (mail: Mail) => void
}

export interface Mail {
  to: string
  text: string
  oneTimePassword?: string
}

class Secret {
  private readonly salt = randomBytes(16)
  private readonly hash: Buffer

  constructor(text: string) {
    this.hash = scryptSync(text, this.salt, 32)
  }

  matches(text: string) {
    return timingSafeEqual(this.hash, scryptSync(text, this.salt, 32))
  }
}

interface Account {
  password: Secret
  mustChangePassword: boolean
  recovery?: { question: string; answer: Secret }
}

const plainAnswer = (answer: string) => answer.trim().toLowerCase()

/** Who may sign in with what, and who is signed in. */
export class Accounts {
  /** Stands in for e-mail. */
  readonly mailbox: Mail[] = []
  private readonly accounts = new Map<Employee, Account>()
  private readonly sessions = new Map<string, Employee>()
  private readonly onMail: AccountSettings['onMail']

  constructor(employees: Employee[], { password, answer, onMail }: AccountSettings) {
    this.onMail = onMail
    // Hashed once for all: a hash for each of the staff would take half a minute.
    const shared = {
      password: new Secret(password),
      recovery: { question: SAMPLE_QUESTION, answer: new Secret(plainAnswer(answer)) },
    }
    for (const employee of employees) {
      const isNew = employee.email.startsWith('first@')
      this.accounts.set(employee, {
        ...shared,
        mustChangePassword: isNew,
        ...(isNew && { recovery: undefined }),
      })
    }
  }

  /** Somebody else has chosen the password, so the first sign-in replaces it. */
  open(employee: Employee, password: string) {
    this.accounts.set(employee, { password: new Secret(password), mustChangePassword: true })
  }

  isPassword = (employee: Employee, password: string) =>
    !!this.accounts.get(employee)?.password.matches(password)

  mustChangePassword = (employee: Employee) => !!this.accounts.get(employee)?.mustChangePassword

  questionOf = (employee: Employee) => this.accounts.get(employee)?.recovery?.question

  /** Without both a question and an answer, the stored ones stay. */
  changePassword(employee: Employee, password: string, question: string, answer: string) {
    const recovery =
      question.trim() && plainAnswer(answer)
        ? { question, answer: new Secret(plainAnswer(answer)) }
        : this.accounts.get(employee)?.recovery
    this.accounts.set(employee, { password: new Secret(password), mustChangePassword: false, recovery })
  }

  /** On the right answer, replaces the password by one that is mailed and must be changed. */
  recover(employee: Employee, answer: string) {
    const recovery = this.accounts.get(employee)?.recovery
    if (!plainAnswer(answer) || !recovery?.answer.matches(plainAnswer(answer))) return false

    const oneTimePassword = `${randomBytes(5).toString('hex')}#${randomInt(10, 100)}`
    this.accounts.set(employee, {
      password: new Secret(oneTimePassword),
      mustChangePassword: true,
      recovery,
    })
    this.mail({ to: employee.email, text: `your one-time password is ${oneTimePassword}`, oneTimePassword })
    return true
  }

  mail(mail: Mail) {
    this.mailbox.push(mail)
    this.onMail?.(mail)
  }

  openSession(employee: Employee) {
    const token = randomBytes(24).toString('hex')
    this.sessions.set(token, employee)
    return token
  }

  closeSession = (token: string) => this.sessions.delete(token)

  closeAllSessions = () => this.sessions.clear()

  closeOtherSessions(employee: Employee, own: string) {
    for (const [token, holder] of this.sessions)
      if (holder === employee && token !== own) this.closeSession(token)
  }

  /** A password that must be changed opens nothing but the change. */
  signedIn(token: string) {
    const employee = this.sessions.get(token)
    return employee && !this.mustChangePassword(employee) ? employee : undefined
  }
}
