/** The service expects it beside each marketing record, though no such form has documents to put in it. */
export const emptyDocument = () => ({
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

export type DocumentRecord = ReturnType<typeof emptyDocument>
