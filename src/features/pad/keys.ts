// The keys with a meaning of their own, which the device and the service must read alike.

export const OTHER_CROP = 'Other'

/** The empty key of "Please Select.." and the crop "Other" narrow nothing. */
export const narrowing = (keys: string) => (keys === '' || keys === OTHER_CROP ? 'NA' : keys)

export const TEMP_ENDING = '_TEMP'

export const isTempCode = (code: string) => code.endsWith(TEMP_ENDING)

export const MOST_ATTACHMENTS = 5
export const TOO_MANY_ATTACHMENTS = 'Max 5 Attachment Allowed.'

/** An address shows itself early by a character that base64 lacks, so a photo needn't be read to its end. */
export const isAddress = (path: string) => /[^A-Za-z0-9+/=]/.test(path.slice(0, 2000))
