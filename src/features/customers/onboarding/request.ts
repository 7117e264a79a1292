/*
 * Holds a customer request while it is filled in, and turns it into what is sent. draftOf builds a
 * complete draft from whatever is known, with the signed-in user as its employee, and requestOf
 * later drops what only the form needs and reduces the attachments to their content. The list of
 * document types is shared by both, so that each has the same slots in the same order.
 */
import type { Attachment } from '@/core/files'
import { userData } from '@/core/user'
import type { DocumentType, NewCustomerRequest, RequestEntries, StoredEntries } from '../contract'

/** In the order in which they are asked for and sent. */
export const DOCUMENTS: Record<DocumentType, { label: string; id: string }> = {
  cheque1: { label: 'Blank Cheque 1', id: 'FileBlankChecque1' },
  cheque2: { label: 'Blank Cheque 2', id: 'FileBlankChecque2' },
  DD: { label: 'Demand Draft', id: 'Filedd' },
  firm: { label: 'Firm Photo 1', id: 'FileFirm' },
  Firm_Photo2: { label: 'Firm Photo 2', id: 'Firm_Photo2' },
  Firm_Photo3: { label: 'Firm Photo 3', id: 'Firm_Photo3' },
  proprietor: { label: 'Proprietor Photo', id: 'FileProprieter' },
  panCard: { label: 'PAN Card', id: 'FilePanCard' },
  GSTIN: { label: 'GST Certificate', id: 'FileGST' },
  License: { label: 'Licence', id: 'FileLicense' },
  AddressProof: { label: 'Address Proof', id: 'AddressProof' },
  AuthorityLetter: { label: 'Authority Letter', id: 'AuthorityLetter' },
}

/**
 * Object.keys keeps the written order here, so moving an entry of DOCUMENTS moves its field in the
 * form and its place in the request.
 */
export const DOCUMENT_TYPES = Object.keys(DOCUMENTS) as DocumentType[]

/** A request while it is being filled in. */
export interface RequestDraft extends RequestEntries {
  /**
   * Has a key for every type; an empty slot is undefined, not absent.
   */
  docData: Record<DocumentType, Attachment | undefined>
  /** Those that an update keeps when their slots stay empty. */
  storedDocuments: DocumentType[]
  /**
   * State of the form alone, which requestOf leaves out.
   */
  isSameAddress: boolean
  isErrorRejected?: true
}

/**
 * Returns a record and not nothing, unlike the method of arrays. The cast brings back the names,
 * which Object.fromEntries reduces to plain strings.
 */
const forEach = <Name extends string, Value>(names: Name[], valueOf: (name: Name) => Value) =>
  Object.fromEntries(names.map((name) => [name, valueOf(name)])) as Record<Name, Value>

/**
 * Literal types are needed here, so that a prefix gives exact field names: 'currunt' and 'City'
 * make 'curruntCity'. The two prefixes make fourteen fields.
 */
export const ADDRESS_PARTS = [
  'Address1',
  'Address2',
  'Taluka',
  'District',
  'City',
  'PinCode',
  'State',
] as const

/** Every field of the record in its order, filled from what is known. Its document slots are always empty. */
export function draftOf(known: StoredEntries = {}): RequestDraft {
  // Turns each value into text. A missing section, a missing field and null all become '', while a
  // zero stays as '0'.
  const from =
    (section: Record<string, unknown> | null | undefined) =>
    <Name extends string>(...names: Name[]) =>
      forEach(names, (name) => String(section?.[name] ?? ''))
  const firm = from(known.firm)
  const proprietor = from(known.proprietor)
  const bank = from(known.bank)

  // An empty request code becomes null, and a duplicate mark of '0' or none becomes 0. The
  // employee code comes from the signed-in user even if the known record names another.
  return {
    firm: {
      RequestCode: known.firm?.RequestCode || null,
      DEVICE_UID: userData.value.DEVICE_UID ?? '',
      isDuplicate: Number(known.firm?.isDuplicate) ? 1 : 0,
      EmployeeCode: userData.value.Employee_Code,
      ...firm(
        'name',
        'address1',
        'address2',
        'address3',
        'searchName',
        'streetHouseNo',
        'taluka',
        'district',
      ),
      ...firm('city', 'pincode', 'state', 'typeOfFirm', 'partner', 'numOfPartner', 'phoneNo', 'mobileNo'),
      ...firm('partner1Name', 'partner1LastName', 'partner1Mobile'),
      ...firm('partner2Name', 'partner2LastName', 'partner2Mobile'),
      ...firm('partner3Name', 'partner3LastName', 'partner3Mobile'),
    },
    proprietor: {
      ...proprietor('firstName', 'lastName', 'email', 'gender', 'department', 'function', 'panNo'),
      ...proprietor('DOM', 'DOB', 'mobileNo', 'residencePhone'),
      ...proprietor(...ADDRESS_PARTS.map((part) => `currunt${part}` as const)),
      ...proprietor(...ADDRESS_PARTS.map((part) => `permanent${part}` as const)),
    },
    bank: {
      ...bank('blankCheque1', 'drawOn1', 'bankCheque1', 'blankCheque2', 'drawOn2', 'bankCheque2'),
      ...bank('DDNo', 'DDDate', 'DDAmount', 'DDDrawnOn'),
      ...bank('ACNO', 'ACType', 'nameOfBank', 'bankAddress', 'authorizedSignatory'),
    },
    creditLimit: from(known.creditLimit)(
      'annualSales',
      'superStressSales',
      'creditLimitAmount',
      'individualAmount',
      'customerType',
    ),
    functions: from(known.functions)('territory', 'Lob', 'deliveryPlant'),
    excise: from(known.excise)(
      'exciseNo',
      'gstNo',
      'firmPanNo',
      'pesticidesLicenseNo',
      'fertilizerNo',
      'seedLicenseNo',
    ),
    docData: forEach(DOCUMENT_TYPES, () => undefined),
    storedDocuments: [],
    isSameAddress: false,
  }
}

/**
 * Does not copy the sections: the request shares them with the draft, so a later change of one
 * shows in the other.
 */
export function requestOf(draft: RequestDraft): NewCustomerRequest {
  const { firm, proprietor, bank, creditLimit, functions, excise, docData, isErrorRejected } = draft
  // An empty slot is sent as '', never left out.
  const documents = forEach(DOCUMENT_TYPES, (type) => docData[type]?.Attachment ?? '')
  return { firm, proprietor, bank, creditLimit, functions, excise, documents, isErrorRejected }
}
