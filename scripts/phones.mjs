// npm run phones                    checks the phone apps without a phone: all journeys, and the native builds
// npm run phones -- gate            runs one journey; their names are in `e2e/phones/journeys/index.ts`
// npm run phones -- roam ios 1 50   simulates viewers who use the app at random: see `e2e/phones/roam/main.ts`
import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { buildPhoneBundles, journeys, phoneChecks } from '../e2e/phones/steps.mjs'
import { runSteps } from './run.mjs'
import { installPackages, root } from './setup.mjs'

installPackages()
await buildPhoneBundles()
const [name, ...args] = process.argv.slice(2)
if (name === 'roam') {
  const file = join(root, 'e2e/phones/roam/main.ts')
  spawnSync(process.execPath, ['--import', 'tsx', file, ...args], { cwd: root, stdio: 'inherit' })
} else await runSteps(name ? journeys(name, ...args) : phoneChecks)
