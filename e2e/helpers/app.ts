import { type Browser, type BrowserContextOptions, test as base, expect, type Page } from '@playwright/test'
import { type LocalService, startLocalService } from './localService'

/** Opens the built app. Each worker has its own local service, which is reset before each test. */
export const test = base.extend<{ freshService: LocalService }, { service: LocalService }>({
  service: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright requires a destructured first argument
    async ({}, use) => {
      const service = await startLocalService()
      await use(service)
      await service.close()
    },
    { scope: 'worker', timeout: 180_000 },
  ],
  freshService: [
    async ({ service }, use) => {
      await service.reset()
      await use(service)
    },
    { auto: true },
  ],
  baseURL: async ({ service }, use) => use(service.url),
})

export { expect }

/** Opens the app at the home screen, or at the given path. Onboarding is skipped. */
export async function openHome(page: Page, path = '/') {
  await page.addInitScript(() => localStorage.setItem('secure:didCompleteOnboarding', 'true'))
  await page.goto(path)
}

/**
 * Leaves the browser's question for notifications unanswered, as many viewers do. Without a window, Chromium would refuse
 * immediately.
 */
export const ignoreNotificationPrompt = (page: Page) =>
  page.addInitScript(() => {
    Object.defineProperty(Notification, 'permission', { value: 'default' })
    Notification.requestPermission = () => new Promise(() => {})
  })

export async function signUp(page: Page, email: string) {
  await openHome(page, '/sign-in')
  await page.getByRole('button', { name: 'Continue with Email' }).click()
  await page.getByPlaceholder('Email').fill(email)
  await page.getByPlaceholder('Password').fill('correct horse')
  await page.getByRole('button', { name: 'Next', exact: true }).last().click()
  await expect(page).toHaveURL(/verify-email/)
  return readUserId(page)
}

export const readUserId = (page: Page) => page.evaluate(() => localStorage.getItem('secure:userId') ?? '')

/** Clears all stored data except the device id, which stays the same when an app is installed again. */
export const reinstall = (page: Page) =>
  page.evaluate(() => {
    const deviceId = localStorage.getItem('deviceId') ?? ''
    localStorage.clear()
    localStorage.setItem('deviceId', deviceId)
  })

/** The "Play" button on the sheet of a series, not the one on the home screen. */
export const playButton = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: 'Play', exact: true })

/** Waits until a new screen accepts taps. Call it before a tap at coordinates: Playwright doesn't wait then. */
export const expectTouchable = (page: Page) => expect(page.getByTestId('touch-shield')).toHaveCount(0)

export const backButton = (page: Page) => page.getByRole('button', { name: 'Back' })

/** The app's main tabs, which are hidden during onboarding. */
export const tabBar = (page: Page) => page.getByRole('tablist').filter({ hasText: 'More' })

/** A shelf that the home screen always shows. */
export const homeShelf = (page: Page) => page.getByRole('heading', { name: 'Trending now' })

/** The covers under "Continue Watching" on the home screen. */
export const continueWatching = (page: Page) =>
  page.getByRole('heading', { name: 'Continue Watching', exact: true }).locator('..').getByRole('button')

/** Opens a page on another phone. Without `storageState`, the app is newly installed on that phone. */
export async function openOtherPhone(
  browser: Browser,
  service: LocalService,
  storageState?: BrowserContextOptions['storageState'],
) {
  const { viewport, isMobile, hasTouch, locale } = test.info().project.use
  const options = { viewport, isMobile, hasTouch, locale, storageState, baseURL: service.url }
  return (await browser.newContext(options)).newPage()
}

/**
 * Opens the developer menu with a long press. Waits with a timer in the page, because a busy machine delays it as much
 * as the app's own timer.
 */
export async function longPressLogo(page: Page) {
  await page.getByTestId('dev-menu-trigger').filter({ visible: true }).hover()
  await page.mouse.down()
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 2100)))
  await page.mouse.up()
}

/** Delays all requests to a URL. Returns a function that lets them continue. */
export async function holdRequests(page: Page, url: string) {
  let release = () => {}
  const released = new Promise<void>((resolve) => {
    release = resolve
  })
  await page.route(url, async (route) => {
    await released
    await route.continue()
  })
  return release
}

export const setVisibility = (page: Page, state: 'hidden' | 'visible') =>
  page.evaluate((visibility) => {
    Object.defineProperty(document, 'visibilityState', { value: visibility, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, state)

/** Switches to another app and back. */
export async function leaveAndReturn(page: Page) {
  await setVisibility(page, 'hidden')
  await setVisibility(page, 'visible')
}

/** Returns a function that lists the elements that have shifted unexpectedly since the page was opened. */
export async function recordLayoutShifts(page: Page) {
  await page.addInitScript(() => {
    const shifted: string[] = []
    Object.assign(window, { shifted })
    new PerformanceObserver((list) => {
      for (const { sources } of list.getEntries() as (PerformanceEntry & {
        sources: { node?: Element }[]
      })[]) {
        shifted.push(...sources.map(({ node }) => node?.outerHTML?.slice(0, 300) ?? '(removed element)'))
      }
    }).observe({ type: 'layout-shift', buffered: true })
  })
  return () =>
    page.evaluate(async () => {
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
      return (window as unknown as { shifted: string[] }).shifted
    })
}
