// Everything that must hold before a change lands.

import { buildPhoneBundles, phoneChecks } from '../e2e/phones/steps.mjs'
import { buildWeb } from './build-web.mjs'
import { quickSteps, runSteps } from './run.mjs'
import { checkScriptSize } from './script-size.mjs'
import { ensureBrowser, installPackages } from './setup.mjs'

installPackages()
const browser = ensureBrowser()

const started = Date.now()
const checked = await runSteps(quickSteps)
await Promise.all([buildWeb(), buildPhoneBundles()])
checkScriptSize()
const browserTests = {
  name: 'browser tests',
  command: ['@playwright/test/cli.js', 'test', '--config', 'e2e/playwright.config.ts'],
  env: { CHROMIUM_PATH: browser },
  show: true,
}
const proven = await runSteps([browserTests, ...phoneChecks])

const passed = [...checked, ...proven]
  .flatMap(({ output }) => [...output.matchAll(/^(?:Tests:.*?| +)(\d+) passed/gm)])
  .reduce((sum, [, count]) => sum + Number(count), 0)
console.log(`\nAll green after ${Math.round((Date.now() - started) / 1000)} s`)
console.log(`${passed} passed, 0 failed`)
