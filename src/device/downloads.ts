function follow(href: string, download: string) {
  // Another host's file opens instead of being saved; the new tab keeps it from replacing the application.
  Object.assign(document.createElement('a'), { href, download, target: '_blank', rel: 'noopener' }).click()
}

/** Addresses come from the service, and one such as "javascript:" would run inside the application. */
export async function download(address: string) {
  const url = address && URL.canParse(address, location.href) ? new URL(address, location.href) : undefined
  if (url?.protocol !== 'http:' && url?.protocol !== 'https:') throw new Error('The file has no web address.')
  follow(url.href, '')
}

/** Saved without its type, so that a page or drawing with a script in it never opens under our origin. */
export function saveFile(name: string, bytes: Uint8Array<ArrayBuffer>) {
  const address = URL.createObjectURL(new Blob([bytes], { type: 'application/octet-stream' }))
  follow(address, name)
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
}
