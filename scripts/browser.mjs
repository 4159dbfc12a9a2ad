// npm run browser: runs all browser tests.
// npm run browser -- coins: runs only `e2e/coins.spec.ts`. The options of `playwright test` work, too.
import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { buildWeb } from './build-web.mjs'
import { ensureBrowser, installPackages, root } from './setup.mjs'

installPackages()
const env = { ...process.env, CHROMIUM_PATH: ensureBrowser() }
await buildWeb()

const playwright = join(root, 'node_modules/@playwright/test/cli.js')
// Playwright would run all tests whose path contains the name, and the path includes the folder of the repository.
const toFilter = (arg) => (existsSync(join(root, `e2e/${arg}.spec.ts`)) ? `[\\\\/]${arg}\\.spec` : arg)
const args = ['test', '--config', 'e2e/playwright.config.ts', ...process.argv.slice(2).map(toFilter)]
const { status } = spawnSync(process.execPath, [playwright, ...args], { cwd: root, env, stdio: 'inherit' })
process.exit(status ?? 1)
