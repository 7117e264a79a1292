/*
 * Describes the tabs of the customer request form as data. formSections takes one setting, hands
 * it to a function for each tab, and marks the parts that come back with their tab. Those
 * functions put fields together from small builders, which derive the messages from the label and
 * attach rules and change handlers. What is disabled, required or offered is read from the draft
 * while the sections are built, so they must be built again when the draft changes. Nothing here
 * writes to the draft; that is left to the handlers.
 */
import { noGstin } from '@/core/taxNumbers'
import {
  beforeToday,
  isDate,
  isGSTNumber,
  isPANNumber,
  notAfterToday,
  validateEmail,
  ValidateGreaterValue,
  type Rule,
} from '@/core/validators'
import { findAllLobData } from '@/filters/FilterDao'
import { choicesOf, textChoices, type Choice } from '@/ui/fields/choice'
import type { Field, FieldBasics, PathTo, Section } from '@/ui/forms/description'
import type { Keyboard } from '@/ui/forms/keyboards'
import type { FormLists } from './formLists'
import * as rules from './formRules'
import type { Line } from './lines'
import { DOCUMENTS, DOCUMENT_TYPES, type RequestDraft } from './request'

/**
 * The order of the keys is the order in which formSections returns the tabs, and each key must
 * also stand in PARTS.
 */
export const TABS = {
  firm: 'Firm',
  proprietor: 'Proprietor',
  bank: 'Bank',
  creditLimit: 'Credit Limit',
  functions: 'Functions',
  excise: 'Excise',
  documents: 'Documents',
}

export type Tab = keyof typeof TABS

/**
 * What every tab function is given. The line decides what differs between the flows, the lists
 * fill the choices, and the draft is only read. Without onPlaceChange the two place fields simply
 * have no handler.
 */
interface Setting {
  line: Line
  lists: FormLists
  draft: RequestDraft
  /** The territory or the line of business has changed, and with it the depots. */
  onPlaceChange?(): unknown
}

type Path = PathTo<RequestDraft, string>
/**
 * The tab functions leave the tab out, because formSections adds it to each part from the key
 * under which the function stands.
 */
type Part = Omit<Section<RequestDraft>, 'tab'>
/** `required: true` stands for the message that names the field. */
type More = Omit<FieldBasics<RequestDraft>, 'label' | 'required'> & { required?: boolean }

const required = { required: true }

/** A label as it stands in a sentence: without its own full stop. */
const named = (label: string) => label.replace(/\.$/, '')

/**
 * Spreads `more` first, so that the boolean `required` is replaced by the message or by false.
 * 'Mobile No.' gives "Please enter Mobile No.", with one full stop because named has taken off the
 * label's own. The verb 'select' is for choices.
 */
const basics = (path: Path, label: string, more: More = {}, verb = 'enter') => ({
  ...more,
  path,
  label,
  required: !!more.required && `Please ${verb} ${named(label)}.`,
})

/**
 * A rule that still waits for its message, so that rulesOf can word it from the label of the
 * field.
 */
type Check = (message: string) => Rule

/**
 * All checks of a field share one message: 'PIN Code' gives "Please enter a valid PIN Code."
 * Without checks the list is empty.
 */
const rulesOf = (label: string, ...checks: Check[]) =>
  checks.map((check) => check(`Please enter a valid ${named(label)}.`))

/**
 * Fixes the keyboard and the checks first and takes the field later. As basics is spread last,
 * `rules` in `more` replace the ones made here and are not added to them. The same holds for the
 * date builder.
 */
const typed =
  (keyboard: Keyboard, ...checks: Check[]) =>
  (path: Path, label: string, more?: More): Field<RequestDraft> => ({
    kind: 'text',
    keyboard,
    rules: rulesOf(label, ...checks),
    ...basics(path, label, more),
  })

/**
 * Passes an empty value without asking the rule, so that a field may be optional and still be
 * checked once it is filled. That an entry is missing is told by `required` instead.
 */
const whenFilled =
  (rule: Rule): Rule =>
  (value, form) =>
    value ? rule(value, form) : undefined

const words = typed('words')
const code = typed('code')
const digits = typed('digits')
const email = typed('email', validateEmail)
const phone = typed('phone', rules.isPhoneNumber)
const account = typed('digits', rules.isAccountNumber)
/**
 * Serves the optional PAN of the proprietor and the required one of the firm; the empty case is
 * left to `required`.
 */
const pan = typed('code', (message) => whenFilled(isPANNumber(message)))

/**
 * Uses one number rule for both flows, unlike number and amount, which take theirs from the line.
 * That rule tidies the entry, as in "+91 98220 12345" to "+919822012345", and the phone check then
 * judges the result.
 */
const mobile = (path: Path, label: string, more?: More): Field<RequestDraft> => ({
  kind: 'number',
  keyboard: 'phone',
  number: rules.MOBILE_NUMBER,
  rules: rulesOf(label, rules.isPhoneNumber),
  ...basics(path, label, more),
})

/**
 * The line's form rule decides which messages a wrong number brings, so the domestic and the IB/EX
 * form can word them differently.
 */
const number = (
  { numbers }: Line,
  path: Path,
  label: string,
  more?: More,
  keyboard?: Keyboard,
): Field<RequestDraft> => ({
  kind: 'number',
  keyboard,
  number: numbers.form,
  ...basics(path, label, more),
})

const amount = ({ numbers }: Line, path: Path, label: string, more?: More): Field<RequestDraft> => ({
  kind: 'number',
  isInRupees: true,
  number: numbers.form,
  ...basics(path, label, more),
})

/**
 * Here the rules come after `more`, so a caller cannot replace the PIN check. It is needed beside
 * the number rule, since a fraction is a number too but no PIN code.
 */
const pinCode = (line: Line, path: Path, more: More) =>
  number(line, path, 'PIN Code', { ...more, rules: rulesOf('PIN Code', rules.isPinCode) }, 'digits')

const date = (path: Path, label: string, more?: More): Field<RequestDraft> => ({
  kind: 'date',
  rules: rulesOf(label, isDate),
  ...basics(path, label, more),
})

const choice = (path: Path, label: string, choices: Choice[], more?: More): Field<RequestDraft> => ({
  kind: 'choice',
  choices,
  ...basics(path, label, more, 'select'),
})

/**
 * The value kept in the draft is S_Id, which the GSTIN rule later looks up to find the state's GST
 * code.
 */
const statesOf = ({ states }: FormLists) => choicesOf(states, 'S_Id', 'S_Title')

/**
 * The first partner can always be entered; the second and third are disabled until hasPartners
 * allows them. Once it does, the names of partners 1 and 2 are required and the third stays
 * optional. While it does not, no name is required, so a disabled field can never block the form.
 */
function partner(place: 1 | 2 | 3, { line, draft }: Setting): Field<RequestDraft>[] {
  const isOpen = rules.hasPartners(line, draft)
  const disabled = place > 1 && !isOpen
  const id = `partner${place}`
  return [
    words(`firm.partner${place}Name`, `Partner ${place} First Name`, {
      id: `${id}nameInput`,
      disabled,
      required: isOpen && place < 3,
    }),
    words(`firm.partner${place}LastName`, `Partner ${place} Last Name`, {
      id: `${id}LastnameInput`,
      disabled,
    }),
    mobile(`firm.partner${place}Mobile`, `Partner ${place} Mobile`, { id: `${id}mobileInput`, disabled }),
  ]
}

function firm(setting: Setting): Part[] {
  const { line, lists } = setting
  // IB/EX lists its types of firm and gets a choice. The domestic line lists none and gets a
  // disabled text, which followFirmPan fills when the PAN on the excise tab changes. Only the
  // choice needs a handler of its own, as the text cannot be changed by hand.
  const typeOfFirm = line.firmTypes
    ? choice('firm.typeOfFirm', 'Type of Firm', textChoices(line.firmTypes), {
        ...required,
        onChange: rules.emptyFurtherPartners,
      })
    : words('firm.typeOfFirm', 'Type of Firm', { disabled: true, hint: "Follows from the firm's PAN" })
  return [
    {
      title: 'Firm',
      fields: [
        words('firm.name', 'Firm Name', required),
        words('firm.searchName', 'Search Name'),
        typeOfFirm,
        mobile('firm.mobileNo', 'Mobile No.', required),
        phone('firm.phoneNo', 'Phone No.'),
        words('firm.partner', 'Managing Partner'),
        number(line, 'firm.numOfPartner', 'Number of Partners'),
      ],
    },
    {
      title: 'Firm Address',
      fields: [
        words('firm.streetHouseNo', 'Street / House No.'),
        words('firm.address1', 'Address Line 1', required),
        words('firm.address2', 'Address Line 2'),
        words('firm.address3', 'Address Line 3'),
        words('firm.taluka', 'Taluka'),
        words('firm.district', 'District', required),
        words('firm.city', 'City', required),
        pinCode(line, 'firm.pincode', required),
        choice('firm.state', 'State', statesOf(lists), required),
      ],
    },
    { title: 'Partners', fields: ([1, 2, 3] as const).flatMap((place) => partner(place, setting)) },
  ]
}

/**
 * Builds both addresses from the same labels. The spelling 'currunt' is part of the paths and has
 * to match the keys that draftOf creates.
 */
function address(kind: 'currunt' | 'permanent', { line, lists }: Setting): Field<RequestDraft>[] {
  const isCurrent = kind === 'currunt'
  // The suffix keeps the ids apart: 'city' gives proprietor_cityInput for the current address and
  // proprietor_cityInput2 for the permanent one. `isNeeded` counts for the current address alone,
  // so the permanent one may stay empty.
  const more = (name: string, isNeeded = false): More => ({
    id: `proprietor_${name}Input${isCurrent ? '' : '2'}`,
    required: isCurrent && isNeeded,
  })
  return [
    words(`proprietor.${kind}Address1`, 'Address Line 1', more('address1', true)),
    words(`proprietor.${kind}Address2`, 'Address Line 2', more('address2')),
    words(`proprietor.${kind}Taluka`, 'Taluka', more('taluka')),
    words(`proprietor.${kind}District`, 'District', more('district')),
    words(`proprietor.${kind}City`, 'City', more('city', true)),
    pinCode(line, `proprietor.${kind}PinCode`, more('pincode')),
    choice(`proprietor.${kind}State`, 'State', statesOf(lists), more('state')),
  ]
}

/**
 * The date of birth passes `refuses` and so keeps the date rule of its builder. The date of
 * marriage passes `rules`, which replace that rule, and must therefore name isDate again. Today is
 * refused as a birth date but accepted for a marriage.
 */
const proprietor = (setting: Setting): Part[] => [
  {
    title: 'Proprietor',
    fields: [
      words('proprietor.firstName', 'First Name', required),
      words('proprietor.lastName', 'Last Name', required),
      mobile('proprietor.mobileNo', 'Mobile No.', required),
      phone('proprietor.residencePhone', 'Residence Phone'),
      email('proprietor.email', 'Email'),
      choice('proprietor.gender', 'Gender', textChoices(['Female', 'Male', 'Other'])),
      words('proprietor.department', 'Department'),
      words('proprietor.function', 'Function'),
      pan('proprietor.panNo', 'Proprietor PAN'),
      date('proprietor.DOB', 'Date of Birth', { refuses: beforeToday(setting.line.birthDateRefusal) }),
      date('proprietor.DOM', 'Date of Marriage', {
        rules: [
          ...rulesOf('Date of Marriage', isDate),
          notAfterToday('Date of Marriage cannot be in the future.'),
        ],
      }),
    ],
  },
  { title: 'Current Address', fields: address('currunt', setting) },
  {
    title: 'Permanent Address',
    fields: [
      {
        kind: 'tick',
        path: 'isSameAddress',
        label: 'Same as current address',
        onChange: rules.followSameAddress,
      },
      ...address('permanent', setting),
    ],
  },
]

/**
 * The two cheque parts differ only in the digit that ends their title and paths, such as
 * bank.drawOn1 and bank.drawOn2. Of the whole tab only the account number and the name of the bank
 * are required.
 */
const bank = ({ line }: Setting): Part[] => [
  {
    title: 'Bank Account',
    fields: [
      account('bank.ACNO', 'Account No.', required),
      choice('bank.ACType', 'Account Type', textChoices(['Current', 'Savings', 'Cash Credit', 'Overdraft'])),
      words('bank.nameOfBank', 'Name of Bank', required),
      words('bank.bankAddress', 'Bank Address'),
      words('bank.authorizedSignatory', 'Authorized Signatory'),
    ],
  },
  ...([1, 2] as const).map((place) => ({
    title: `Blank Cheque ${place}`,
    fields: [
      digits(`bank.blankCheque${place}`, 'Cheque No.'),
      words(`bank.drawOn${place}`, 'Drawn On'),
      words(`bank.bankCheque${place}`, 'Branch'),
    ],
  })),
  {
    title: 'Demand Draft',
    fields: [
      digits('bank.DDNo', 'DD No.'),
      date('bank.DDDate', 'DD Date', {
        id: 'dd_dateInput',
        refuses: notAfterToday('DD date cannot be greater than todays date'),
      }),
      amount(line, 'bank.DDAmount', 'DD Amount'),
      words('bank.DDDrawnOn', 'Drawn On'),
    ],
  },
]

function creditLimit({ line }: Setting): Part[] {
  // Keys such as '01' keep the order in which the line writes them. A key without the leading
  // zero, such as '10', would count as an index and move to the front.
  const types = Object.entries(line.customerTypes).map(([key, text]) => ({ key, text }))
  // Sales and customer type depend on each other, so both are guarded: the type refuses sales that
  // are too low for it, and a change of the sales runs followAnnualSales, which may empty the
  // type. With sales of 2499999 a Super Distributor is refused, with 2500000 he is accepted.
  const fields = [
    amount(line, 'creditLimit.annualSales', 'Projected Annual Sales', {
      ...required,
      id: 'annual_salesInput',
      rules: [ValidateGreaterValue('Projected Annual Sales must be greater than 0.', 1)],
      onChange: rules.followAnnualSales,
    }),
    choice('creditLimit.customerType', 'Customer Type', types, {
      ...required,
      id: 'Customer_TypeInput',
      refuses: rules.salesFitType(line),
    }),
    amount(line, 'creditLimit.superStressSales', 'Super Stress Sales'),
    amount(line, 'creditLimit.creditLimitAmount', 'Credit Limit', required),
    amount(line, 'creditLimit.individualAmount', 'Individual Limit'),
  ]
  return [{ title: 'Credit Limit', fields }]
}

function functions({ line, lists, draft, onPlaceChange }: Setting): Part[] {
  // Offers only those lines of business that are in the stored data and also belong to this flow.
  const lobs = findAllLobData().filter(({ Id }) => line.lobs.includes(Id))
  // Shared by territory and line of business, because a change of either one brings other depots.
  const place = { ...required, onChange: onPlaceChange }
  // Holds text and not a boolean: it is empty until both are chosen, and only whether it is empty
  // matters below. Until then the plant cannot be selected.
  const isPlaced = draft.functions.territory && draft.functions.Lob
  const fields = [
    choice('functions.territory', 'Territory', lists.territories, place),
    choice('functions.Lob', 'Line of Business', choicesOf(lobs, 'Id', 'Title'), place),
    choice('functions.deliveryPlant', 'Delivery Plant', lists.depots, { ...required, disabled: !isPlaced }),
  ]
  return [{ title: 'Sales Organisation', fields }]
}

/**
 * The GSTIN is checked against two other fields, the firm's PAN and its state. They are read from
 * the form when the rule runs, so a later change of either counts. State '121' with GST code '27'
 * asks for a GSTIN that begins with 27; a state that is not in the list gives an empty code.
 */
const excise = ({ line, lists }: Setting): Part[] => [
  {
    title: 'Tax Numbers',
    fields: [
      pan('excise.firmPanNo', 'Firm PAN', {
        ...required,
        // The handler receives just the draft, so the line is bound here.
        onChange: (draft) => rules.followFirmPan(line, draft),
      }),
      code('excise.gstNo', 'GSTIN', {
        ...required,
        hint: `${noGstin} when the firm needs none`,
        rules: [
          isGSTNumber('Please enter valid GSTIN number!', ({ excise, firm }) => ({
            pan: excise.firmPanNo,
            stateGstCode: lists.states.find(({ S_Id }) => S_Id === firm.state)?.GST_S_Id ?? '',
          })),
        ],
      }),
      code('excise.exciseNo', 'Excise No.'),
    ],
  },
  {
    title: 'Licences',
    fields: [
      code('excise.pesticidesLicenseNo', 'Pesticides Licence No.'),
      code('excise.fertilizerNo', 'Fertilizer Licence No.'),
      code('excise.seedLicenseNo', 'Seed Licence No.'),
    ],
  },
]

/**
 * Makes one file field for each document type, in the order of DOCUMENTS. A document that is
 * already stored is not asked for again, and its hint says that a new file replaces it.
 */
function documents({ draft }: Setting): Part[] {
  const fields = DOCUMENT_TYPES.map((type): Field<RequestDraft> => {
    const { label, id } = DOCUMENTS[type]
    const isStored = draft.storedDocuments.includes(type)
    // The PAN card is needed in every request, the GST certificate unless the GSTIN is the entry
    // for none. An empty GSTIN therefore still asks for the certificate.
    const isNeeded = type === 'panCard' || (type === 'GSTIN' && draft.excise.gstNo !== noGstin)
    return {
      kind: 'file',
      path: `docData.${type}`,
      id,
      label,
      required: isNeeded && !isStored && `Please attach the ${label}.`,
      hint: isStored ? 'Stored. Choose a file to replace it' : undefined,
    }
  })
  return [{ title: 'Documents', fields }]
}

/**
 * Looked up by the keys of TABS, so a new tab needs an entry in both.
 */
const PARTS = { firm, proprietor, bank, creditLimit, functions, excise, documents }

/**
 * A tab gives as many sections as its function returns parts: firm and proprietor three each, bank
 * four, excise two and the others one, which makes fifteen. Each part is copied when its tab is
 * added.
 */
export const formSections = (setting: Setting): Section<RequestDraft, Tab>[] =>
  (Object.keys(TABS) as Tab[]).flatMap((tab) => PARTS[tab](setting).map((part) => ({ ...part, tab })))
