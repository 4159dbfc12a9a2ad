// Everything that must hold before a change lands.
import { buildWeb, expo } from './build-web.mjs'
import { quickSteps, runSteps } from './run.mjs'
import { ensureBrowser, installPackages } from './setup.mjs'

installPackages()
const browser = ensureBrowser()

const started = Date.now()
const checked = await runSteps(quickSteps)
await buildWeb()
const phones = expo(
  'Android and iOS bundles',
  ...['export', '--platform', 'android', '--platform', 'ios'],
  ...['--output-dir', 'node_modules/.cache/phones'],
)
await runSteps([phones])
const browserTests = {
  name: 'browser tests',
  command: ['@playwright/test/cli.js', 'test', '--config', 'e2e/playwright.config.ts'],
  env: { CHROMIUM_PATH: browser },
  show: true,
}
const proven = await runSteps([browserTests])

const passed = [...checked, ...proven]
  .flatMap(({ output }) => [...output.matchAll(/^(?:Tests:.*?| +)(\d+) passed/gm)])
  .reduce((sum, [, count]) => sum + Number(count), 0)
console.log(`\nAll green after ${Math.round((Date.now() - started) / 1000)} s`)
console.log(`${passed} passed, 0 failed`)
