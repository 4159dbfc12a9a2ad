import { existsSync } from 'node:fs'
import { defineConfig } from '@playwright/test'

const browser = process.env.CHROMIUM_PATH ?? '/usr/bin/chromium'
/** Debian's second build of the browser, without toolbars. It needs about half the processor time. */
const headlessShell = `${browser}-headless-shell`
const hasShell = existsSync(headlessShell)
/** The headless shell never allows notifications, and lacks what `browserDefaults.spec.ts` tests. */
const browserTests = /@browser|browserDefaults/
const args = ['--disable-background-networking']

export default defineConfig({
  testDir: '.',
  testMatch: '*.spec.ts',
  outputDir: '../test-results',
  // Each worker starts its own local service and sign-in emulator.
  workers: hasShell ? 6 : 4,
  fullyParallel: true,
  // The timeouts are long because a busy machine slows down clips and timers. Only failing tests take this long.
  timeout: 240_000,
  expect: { timeout: 60_000 },
  reporter: 'list',
  use: {
    actionTimeout: 60_000,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'en-US',
    launchOptions: { executablePath: browser, args },
    screenshot: 'only-on-failure',
  },
  projects: hasShell
    ? [
        { name: 'browser', grep: browserTests },
        {
          name: 'headless shell',
          grepInvert: browserTests,
          use: { launchOptions: { executablePath: headlessShell, args } },
        },
      ]
    : undefined,
})
