/** Addresses come from the service, and one such as "javascript:" would run inside the application. */
export async function download(address: string) {
  const url = new URL(address, location.href)
  if (!address || !['http:', 'https:'].includes(url.protocol)) throw new Error('The file has no web address.')
  // Another host's file opens instead of being saved; the new tab keeps it from replacing the application.
  const link = { href: url.href, download: '', target: '_blank', rel: 'noopener' }
  Object.assign(document.createElement('a'), link).click()
}
