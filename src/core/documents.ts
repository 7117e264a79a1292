/** Files as base64, by the kind of document. */
export type DocumentRecord = Record<
  | 'cheque1'
  | 'cheque2'
  | 'DD'
  | 'firm'
  | 'proprietor'
  | 'panCard'
  | 'tinLicense'
  | 'License'
  | 'AddressProof'
  | 'AuthorityLetter',
  string | null
>

/** The service expects it beside each marketing record, though no such form has documents to put in it. */
export const emptyDocument = (): DocumentRecord => ({
  cheque1: '',
  cheque2: '',
  DD: null,
  firm: null,
  proprietor: null,
  panCard: null,
  tinLicense: null,
  License: null,
  AddressProof: null,
  AuthorityLetter: null,
})
