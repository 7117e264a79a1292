// Makes sure that there is a Chromium for the walks.
import { spawnSync } from 'node:child_process'
import { findChromium } from './chromium.js'

const installers = ['npx playwright install chromium']
if (process.getuid?.() === 0) {
  installers.unshift('apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq chromium')
}

for (const command of installers) {
  if (findChromium()) break
  console.log(`No Chromium found. Trying: ${command}`)
  spawnSync(command, { shell: true, stdio: 'inherit' })
}

if (!findChromium()) {
  console.error(
    'The tests need Chromium or Google Chrome. Install one (on Debian: sudo apt-get install chromium),\n' +
      'or set CHROMIUM to the full path of its program.',
  )
  process.exit(1)
}
