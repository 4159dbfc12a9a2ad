// npm run bench: measures how fast the production build starts and plays. It only prints the times.
// npm run bench -- player: runs only `bench/player.ts`.
import { spawnSync } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { buildWeb } from './build-web.mjs'
import { ensureBrowser, fail, installPackages, root } from './setup.mjs'

const [, , prefix = ''] = process.argv
const files = readdirSync(join(root, 'scripts/bench')).filter((name) => name.startsWith(prefix))
if (files.length === 0) fail(`No file in scripts/bench starts with "${prefix}".`)

installPackages()
const env = { ...process.env, CHROMIUM_PATH: ensureBrowser() }
await buildWeb()

for (const file of files) {
  console.log(`\n── ${file.replace('.ts', '')}`)
  spawnSync(process.execPath, ['--import', 'tsx', join(root, 'scripts/bench', file)], {
    env,
    stdio: 'inherit',
  })
}
