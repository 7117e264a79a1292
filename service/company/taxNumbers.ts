import type { Random } from './random'

const alphabet = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ'

/** The fourth letter tells a company from a firm, and the fifth is the holder's initial. */
export function createPan(random: Random, holder: string, isCompany: boolean): string {
  return `A${random.letters(2)}${isCompany ? 'C' : 'F'}${holder.charAt(0)}${random.digits(4)}${random.letters(1)}`
}

/** The GSTIN of a PAN's first registration in a state, with its check character. */
export function gstinFor(stateGstCode: string, pan: string): string {
  const body = `${stateGstCode}${pan}1Z`
  let sum = 0
  for (let i = 0; i < body.length; i++) {
    const weighted = alphabet.indexOf(body.charAt(i)) * (i % 2 === 0 ? 1 : 2)
    sum += Math.floor(weighted / 36) + (weighted % 36)
  }
  return body + alphabet.charAt((36 - (sum % 36)) % 36)
}
