// npm run browser: runs all browser tests.
// npm run browser -- coins: runs only `e2e/coins.spec.ts`. All options of `playwright test` work, too.
import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { buildWeb } from './build-web.mjs'
import { ensureBrowser, installPackages, root } from './setup.mjs'

installPackages()
const env = { ...process.env, CHROMIUM_PATH: ensureBrowser() }
await buildWeb()

const playwright = join(root, 'node_modules/@playwright/test/cli.js')
const args = ['test', '--config', 'e2e/playwright.config.ts', ...process.argv.slice(2)]
const { status } = spawnSync(process.execPath, [playwright, ...args], { cwd: root, env, stdio: 'inherit' })
process.exit(status ?? 1)
