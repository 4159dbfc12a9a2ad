// Measures the production build. No test: the figures depend on the machine.
import { spawnSync } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { buildWeb } from './build-web.mjs'
import { ensureBrowser, installPackages, root } from './setup.mjs'

installPackages()
const env = { ...process.env, CHROMIUM_PATH: ensureBrowser() }
await buildWeb()

const wanted = process.argv[2] ?? ''
for (const file of readdirSync(join(root, 'scripts/bench')).filter((name) => name.startsWith(wanted))) {
  console.log(`\n── ${file.replace('.ts', '')}`)
  spawnSync(process.execPath, ['--import', 'tsx', join(root, 'scripts/bench', file)], {
    env,
    stdio: 'inherit',
  })
}
