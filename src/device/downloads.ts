export const NO_WEB_ADDRESS = 'The file has no web address.'

/**
 * The whole address, if it is an http or https one. Addresses come from the service, and one such as
 * "javascript:" would run inside the application.
 */
export function webAddress(address: string, base = location.href) {
  if (!address) return undefined
  try {
    const { protocol, href } = new URL(address, base)
    return ['http:', 'https:'].includes(protocol) ? href : undefined
  } catch {
    // Android 7's last Chrome has no `URL.canParse`.
    return undefined
  }
}

/** Gives false when the browser has blocked the tab. It opens one only within some seconds of a press. */
export function openTab(href: string) {
  const tab = open(href, '_blank')
  if (tab) tab.opener = null
  return !!tab
}

/** Gives false when it needed a tab that was blocked. */
export async function download(address: string) {
  const href = webAddress(address)
  if (!href) throw new Error(NO_WEB_ADDRESS)
  // Another host's file may open instead of being saved; the new tab keeps it from replacing the application.
  if (new URL(href).origin !== location.origin) return openTab(href)
  const link = { href, download: '', target: '_blank', rel: 'noopener' }
  Object.assign(document.createElement('a'), link).click()
  return true
}
