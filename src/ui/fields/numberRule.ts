interface Refusal {
  message: string
  /** What the field then holds; it is emptied when this is absent. */
  fallback?: string
}

export interface NumberRule {
  /** Places after the point: 0 cuts a fraction off, more round it. Absent, a number stays as typed. */
  decimals?: number
  /** Surplus places are dropped, never rounded. */
  cuts?: boolean
  /** Judged by the digits before the point. */
  least?: Refusal & { value: number }
  most?: Refusal & { value: number }
  /** A greater number is told so, and stays. */
  warnsAbove?: { value: number; message: string }
  /** A longer text keeps its first characters. */
  longest?: { length: number; message: string }
  /** A text that begins with a whole number keeps that number in place of the fall-back. It may be silent. */
  notANumber: Partial<Refusal> & {
    /** Such a text gives the last accepted value back, in place of its own beginning. */
    restores?: boolean
    /** The number that such a text begins with keeps its decimals. */
    keepsDecimals?: boolean
    /** Such a text is refused like any other that is no number. */
    keepsNothing?: boolean
  }
  /** What an emptied field then holds. */
  whenEmptied?: string
  /** A text such as "-5ab" is told that it is no number as well as that it is too low. */
  tellsBoth?: boolean
  /** For a number that is a name, as a phone's is. */
  leadingZero?: Refusal
}

export interface CheckedNumber {
  text: string
  /** To be shown in this order. */
  messages: string[]
  /** The value stays although it was objected to. */
  isDoubted?: true
}

const NUMBER = /^[+-]?(\d+\.?\d*|\.\d+)$/
const LEADING_NUMBER = /^[+-]?(\d*\.\d+|\d+)/

/** What a field holds after its rule has judged what was typed. An empty field always passes. */
export function checkNumber(typed: string, rule: NumberRule, lastAccepted = ''): CheckedNumber {
  const { least, most, warnsAbove, longest, notANumber, tellsBoth, leadingZero } = rule
  const trimmed = typed.trim()
  const whole = parseInt(trimmed, 10)
  const isNumber = NUMBER.test(trimmed)
  const messages: string[] = []
  const tell = ({ message }: Partial<Refusal>) => message && messages.push(message)
  function refused(refusal: Partial<Refusal>) {
    tell(refusal)
    return { text: refusal.fallback ?? '', messages }
  }

  if (!trimmed) return { text: rule.whenEmptied ?? '', messages }
  // "-0.5" has no digits below zero before its point, and is negative all the same.
  if (least && (whole < least.value || parseFloat(trimmed) < Math.min(0, least.value))) {
    const tooLow = refused(least)
    if (tellsBoth && !isNumber) tell(notANumber)
    return tooLow
  }

  if (longest && trimmed.length > longest.length) {
    const cut = checkNumber(trimmed.slice(0, longest.length), rule, lastAccepted)
    return { text: cut.text, messages: [longest.message, ...cut.messages] }
  }

  const leading = notANumber.keepsDecimals ? Number(LEADING_NUMBER.exec(trimmed)?.[0]) : whole
  if (!isNumber && (Number.isNaN(leading) || notANumber.keepsNothing)) return refused(notANumber)
  if (!isNumber && notANumber.restores) return refused({ ...notANumber, fallback: lastAccepted })
  if (!isNumber) tell(notANumber)
  if (leadingZero && trimmed.startsWith('0')) return refused(leadingZero)

  const text = withDecimals(isNumber ? trimmed : String(leading), rule)
  if (most && Number(text) > most.value) return refused(most)
  if (warnsAbove && Number(text) > warnsAbove.value)
    return { text, messages: [...messages, warnsAbove.message], isDoubted: true }
  return { text, messages }
}

function withDecimals(number: string, { decimals, cuts }: NumberRule) {
  if (decimals === undefined) return number
  if (decimals === 0) return /\d/.test(number.split('.')[0]!) ? String(parseInt(number, 10)) : ''
  const surplus = (number.split('.')[1] ?? '').length - decimals
  if (surplus <= 0) return number
  return cuts ? number.slice(0, -surplus) : Number(number).toFixed(decimals)
}
