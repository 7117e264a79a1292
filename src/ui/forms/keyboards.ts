/** The entries are other people's: neither a dictionary nor the user's own name and address is of help. */
const AS_TYPED = { autocomplete: 'off', autocorrect: 'off', spellcheck: false } as const

/** The input's attributes for each kind of text. Only a sentence is for the phone to complete and correct. */
export const KEYBOARDS = {
  /** Names and addresses. */
  words: { ...AS_TYPED, autocapitalize: 'words' },
  sentences: { type: 'textarea', autogrow: true, autocapitalize: 'sentences' },
  /** Tax and licence numbers. */
  code: { ...AS_TYPED, autocapitalize: 'characters' },
  digits: { ...AS_TYPED, inputmode: 'numeric' },
  phone: { ...AS_TYPED, inputmode: 'tel' },
  email: { ...AS_TYPED, inputmode: 'email', autocapitalize: 'none' },
  password: { type: 'password', autocomplete: 'new-password' },
} as const

export type Keyboard = keyof typeof KEYBOARDS
