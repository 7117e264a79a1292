/** For that long a dead line may hold up whoever asks. */
const PATIENCE = 5000

/** The start file of a build is named after its content. */
const startFile = (page: string) => /assets\/app-[\w-]+\.js/.exec(page)?.[0]

/** Whether the host has another build by now than the one that runs, whose files may be gone. */
export async function isOutdated() {
  const own = startFile(document.head.innerHTML)
  // "reload" also replaces the page that the browser has kept, and that a restart would find again.
  const request = fetch('app.html', { cache: 'reload', signal: AbortSignal.timeout(PATIENCE) })
  const hosted = await request.then((answer) => answer.text()).catch(() => '')
  return !!startFile(hosted) && startFile(hosted) !== own
}
