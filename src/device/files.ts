/** Hands bytes to the browser as a download. */
export function saveFile(name: string, bytes: BlobPart, type: string) {
  const href = URL.createObjectURL(new Blob([bytes], { type }))
  Object.assign(document.createElement('a'), { href, download: name }).click()
  // The browser reads it some time after the click.
  setTimeout(() => URL.revokeObjectURL(href), 60_000)
}
