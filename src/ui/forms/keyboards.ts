/** The input's attributes for each kind of text. Only a sentence is for the phone to correct. */
export const KEYBOARDS = {
  /** Names and addresses. */
  words: { autocapitalize: 'words', spellcheck: false },
  sentences: { type: 'textarea', autogrow: true, autocapitalize: 'sentences' },
  /** Tax and licence numbers. */
  code: { autocapitalize: 'characters', autocorrect: 'off', spellcheck: false },
  digits: { inputmode: 'numeric' },
  phone: { inputmode: 'tel' },
  email: { inputmode: 'email', autocapitalize: 'none', autocorrect: 'off', spellcheck: false },
  password: { type: 'password', autocomplete: 'new-password' },
} as const

export type Keyboard = keyof typeof KEYBOARDS
