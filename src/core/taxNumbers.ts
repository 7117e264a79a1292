// PAN: five letters, four digits, a letter. GSTIN: the state's code, the holder's PAN, a digit, "Z", a check character.
// Letters count in either case, and nothing is trimmed here. Each screen has its own order of rules and its own words.

const pan = '[a-z]{5}\\d{4}[a-z]'
const panShape = new RegExp(`^${pan}$`, 'i')
const gstinShape = new RegExp(`^\\d{2}${pan}\\d[a-z][a-z\\d]$`, 'i')

/** Stands in place of the GSTIN of a firm that needs none. */
export const noGstin = 'NA'

export const hasPanShape = (text: string) => panShape.test(text)

/** The letter that tells what kind of body holds the PAN. */
export const holderKindOfPan = (text: string) => text.charAt(3).toUpperCase()

export const hasGstinShape = (text: string) => gstinShape.test(text)

export const hasZSecondLast = (gstin: string) => gstin.at(-2)?.toUpperCase() === 'Z'

export const isGstinOfPan = (gstin: string, holder: string) =>
  gstin.slice(2, 12).toUpperCase() === holder.toUpperCase()

/** With which a GSTIN of the state begins. A code that came as a number has lost its zero. */
export const gstDigitsOf = (stateGstCode: string | number) =>
  String(stateGstCode).padStart(2, '0').slice(0, 2)

/** No GSTIN belongs to a state whose code is missing. */
export const isGstinOfState = (gstin: string, stateGstCode: string | number | null | undefined) =>
  !!stateGstCode && gstin.slice(0, 2) === gstDigitsOf(stateGstCode)
