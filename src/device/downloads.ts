export const NO_WEB_ADDRESS = 'The file has no web address.'

/**
 * The whole address, if it is an http or https one. Addresses come from the service, and one such as
 * "javascript:" would run inside the application.
 */
export function webAddress(address: string, base = location.href) {
  const url = address && URL.canParse(address, base) ? new URL(address, base) : undefined
  return url && ['http:', 'https:'].includes(url.protocol) ? url.href : undefined
}

export async function download(address: string) {
  const href = webAddress(address)
  if (!href) throw new Error(NO_WEB_ADDRESS)
  // Another host's file opens instead of being saved; the new tab keeps it from replacing the application.
  const link = { href, download: '', target: '_blank', rel: 'noopener' }
  Object.assign(document.createElement('a'), link).click()
}
