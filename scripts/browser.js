// Makes sure that there is a browser for the walks.
import { spawnSync } from 'node:child_process'
import { findChromium, findShell } from './chromium.js'

function install(command) {
  console.log(`Installing a browser for the tests: ${command}`)
  spawnSync(command, { shell: true, stdio: 'inherit' })
}

if (!findShell() && process.getuid?.() === 0) {
  install(
    'apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq chromium-headless-shell',
  )
}
if (!findChromium()) install('npx playwright install chromium')

if (!findChromium()) {
  console.error(
    'The tests need Chromium or Google Chrome. Install one (on Debian: sudo apt-get install chromium-headless-shell),\n' +
      'or set CHROMIUM to the full path of its program.',
  )
  process.exit(1)
}
