// Tests the phone apps without a phone. A "journey" is a test that uses the app as a viewer does.
// npm run phones                    runs all journeys, and checks the native projects
// npm run phones -- gate            runs the journey `gate`. `e2e/phones/journeys/index.ts` lists all names
// npm run phones -- roam ios 1 50   simulates viewers who use the app at random: see `e2e/phones/roam/main.ts`
import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { buildPhoneBundles, journeys, phoneChecks } from '../e2e/phones/steps.mjs'
import { runSteps } from './run.mjs'
import { fail, installPackages, root } from './setup.mjs'

installPackages()
const names = process.argv.slice(2)
if (names[0] === 'roam') {
  const args = names.slice(1)
  // Without "android" or "ios", `roam` only prints its help, which needs no bundles.
  if (args.includes('android') || args.includes('ios')) await buildPhoneBundles()
  const file = join(root, 'e2e/phones/roam/main.ts')
  spawnSync(process.execPath, ['--import', 'tsx', file, ...args], { cwd: root, stdio: 'inherit' })
} else {
  const { tsImport } = await import('tsx/esm/api')
  const { chooseJourneys } = await tsImport('../e2e/phones/journeys/index.ts', import.meta.url)
  try {
    chooseJourneys(names)
  } catch (error) {
    fail(error.message)
  }
  await buildPhoneBundles()
  await runSteps(names.length > 0 ? journeys(...names) : phoneChecks)
}
