/** For that long a dead line may hold up whoever asks. */
const PATIENCE = 5000

/** The start file of a build is named after its content. */
const startFile = (page: string) => /assets\/app-[\w-]+\.js/.exec(page)?.[0]

/** What the host has by now: another build than the one that runs, whose files may be gone, or the same one. */
export async function hostedBuild() {
  const own = startFile(document.head.innerHTML)
  // Not kept: it may be a login page, and the next start would find that. A restart asks the host itself.
  const request = fetch('app.html', { cache: 'no-store', signal: AbortSignal.timeout(PATIENCE) })
  const hosted = startFile(await request.then((answer) => answer.text()).catch(() => ''))
  if (!hosted) return 'no answer'
  return hosted === own ? 'same' : 'another'
}
