// npm test: all checks and tests. Run it before you merge a change.
import { buildPhoneBundles, phoneChecks } from '../e2e/phones/steps.mjs'
import { buildWeb } from './build-web.mjs'
import { quickSteps, runSteps } from './run.mjs'
import { checkScriptSize } from './script-size.mjs'
import { ensureBrowser, installPackages } from './setup.mjs'

installPackages()
const browserTests = {
  name: 'browser tests',
  // Clips and timers run in real time here, so about one test in 2,000 fails by chance. Such a test is repeated once,
  // and the output names it.
  command: ['@playwright/test/cli.js', 'test', '--config', 'e2e/playwright.config.ts', '--retries', '1'],
  env: { CHROMIUM_PATH: ensureBrowser() },
}

const started = Date.now()
const quickPassed = await runSteps(quickSteps)
await Promise.all([buildWeb(), buildPhoneBundles()])
checkScriptSize()
const slowPassed = await runSteps([browserTests, ...phoneChecks])

console.log(`\nAll checks passed after ${Math.round((Date.now() - started) / 1000)} s`)
console.log(`${quickPassed + slowPassed} passed, 0 failed`)
