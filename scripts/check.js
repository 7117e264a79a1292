// Types, lint and format at once: one after another they leave most processors idle.
import { spawn } from 'node:child_process'

const checks = [
  'vue-tsc --noEmit',
  'eslint . --max-warnings 0 --concurrency auto',
  'prettier --check --log-level warn .',
]

const codeOf = (check) =>
  new Promise((resolve) => spawn(check, { shell: true, stdio: 'inherit' }).on('close', resolve))

const codes = await Promise.all(checks.map(codeOf))
process.exitCode = codes.every((code) => code === 0) ? 0 : 1
