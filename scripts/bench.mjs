// npm run bench: measures how fast the production build starts and plays. It only prints the times.
// npm run bench -- player: runs only `bench/player.ts`.
import { spawnSync } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { buildWeb } from './build-web.mjs'
import { ensureBrowser, installPackages, root } from './setup.mjs'

installPackages()
const env = { ...process.env, CHROMIUM_PATH: ensureBrowser() }
await buildWeb()

const [, , prefix = ''] = process.argv
for (const file of readdirSync(join(root, 'scripts/bench')).filter((name) => name.startsWith(prefix))) {
  console.log(`\n── ${file.replace('.ts', '')}`)
  spawnSync(process.execPath, ['--import', 'tsx', join(root, 'scripts/bench', file)], {
    env,
    stdio: 'inherit',
  })
}
