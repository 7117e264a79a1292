/** Fills "{0}", "{1}" ... in one pass, so that a value is never read as a placeholder. The result is text, not markup. */
export function format(template: string, ...values: unknown[]) {
  return template.replace(/\{(\d+)\}/g, (placeholder, index) =>
    index < values.length ? String(values[index]) : placeholder,
  )
}

const UNBREAKABLE = '\u00a0'

/**
 * A name that was once pasted may hold a blank that doesn't break, and looks as if it held another one. Few do: to replace
 * it in vain would be felt at each key among ten thousand customers.
 */
const plain = (text: string) =>
  (text.includes(UNBREAKABLE) ? text.replaceAll(UNBREAKABLE, ' ') : text).toLowerCase()

/**
 * What every search field means by "contains": without regard to case, or to the blank that a phone's keyboard
 * puts after a word. The empty text is in everything.
 */
export const contains = (text: unknown, sought: string) =>
  plain(String(text ?? '')).includes(plain(sought.trim()))

/** Numbers that are names, as a phone's or a PIN code, are copied in groups: "+91 98765 43210". */
export const ungroupedName = (text: string) => text.replace(/\s/g, '')

const LARGE_PACK = /(\d+(?:\.\d+)?) ?(kg|l|lt|ltr)\b/gi

/** "5 L" as "5000 ml" */
const inSmallUnits = (name: unknown) =>
  String(name ?? '').replace(
    LARGE_PACK,
    (_, size: string, unit: string) => `${Math.round(Number(size) * 1000)} ${/kg/i.test(unit) ? 'g' : 'ml'}`,
  )

const numbered = new Intl.Collator('en', { numeric: true })

/** Compares names by their numbers too, and packs by their size: "250 ml" comes before "1 L". */
export const byName = {
  compare: (a: unknown, b: unknown) => numbered.compare(inSmallUnits(a), inSmallUnits(b)),
}

/** What every list says when the search leaves nothing of it. */
export const NO_MATCH = 'Nothing matches your search'

const UNIT = String.raw` ?(?:%|(?:kg / L|L|Kg|KG|kg|Ltr|MT|Cr|Crores?|[Ll]akhs?|Lacs?|[Aa]cres?|days?)\b)`
const FIGURE = new RegExp(
  `(${[
    String.raw`\b\d{1,4}[-/](?:\d\d?|[A-Za-z]{3})[-/]\d{2,4}\b`,
    String.raw`\b\d\d? [A-Z][a-z]{2} \d{4}\b`,
    String.raw`-?[₹$] ?-?\d(?:[\d,.]{0,20}\d)?(?:${UNIT})?`,
    String.raw`-?\b\d[\d,.]{0,20}${UNIT}`,
    String.raw`-?\b\d{1,3}(?:,\d{2,3}){1,6}(?:\.\d{1,4})?`,
    String.raw`\bkg / L\b`,
  ].join('|')})`,
)

/** The text in pieces, each date or amount with its sign and unit being one, as is a unit of two words. */
export const splitAtFigures = (text: string) =>
  text.split(FIGURE).flatMap((piece, index) => (piece ? { text: piece, isFigure: index % 2 === 1 } : []))

/** The facts of a row, without those that are missing. A reason may be of blanks alone. */
export const inOneLine = (...facts: unknown[]) =>
  facts.filter((fact) => (typeof fact === 'string' ? fact.trim() : fact)).join(' · ')

/** What the service has said in a reply's `Data`, if that is a text. */
export const textOr = (data: unknown, otherwise: string) => (typeof data === 'string' && data) || otherwise

/** The texts of a blank form, as a stored record fills them. Codes may have come as numbers, and gaps as null. */
export const storedTexts = <Form extends object>(blank: Form, stored: object): Form => ({
  ...blank,
  ...Object.fromEntries(
    Object.entries(stored).flatMap(([member, value]) =>
      typeof Reflect.get(blank, member) === 'string' ? [[member, String(value ?? '')]] : [],
    ),
  ),
})
