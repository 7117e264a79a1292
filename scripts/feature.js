// Runs the unit tests and the walks of one feature: `npm run feature orders`.
import { spawnSync } from 'node:child_process'
import { existsSync, readdirSync } from 'node:fs'

const name = process.argv[2]
const existing = (...folders) => folders.filter((folder) => name && existsSync(folder))
const units = existing(`src/features/${name}/`, `src/${name}/`, `service/features/${name}/`)
const walks = existing(`e2e/${name}/`)

if (!units.length && !walks.length) {
  console.error(`Name a feature: ${readdirSync('src/features').join(', ')}.`)
  process.exit(1)
}

function run(command, folders) {
  if (!folders.length) return
  const { status } = spawnSync([command, ...folders].join(' '), { shell: true, stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}

run('npx vitest run --passWithNoTests', units)
run('npm run walks --', walks)
