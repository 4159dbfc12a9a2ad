import { test as base, expect, type Page } from '@playwright/test'
import { type LocalService, startLocalService } from './localService'

/** Tests that open the built app against a service of their own. */
export const test = base.extend<{ freshService: LocalService }, { service: LocalService }>({
  service: [
    // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the names of the first argument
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

/** Opens the app as somebody who has the first run behind them. */
export async function openHome(page: Page, path = '/') {
  await page.addInitScript(() => localStorage.setItem('secure:didCompleteOnboarding', 'true'))
  await page.goto(path)
}

/** Makes the viewer one with an account. */
export async function signUp(page: Page, email: string) {
  await openHome(page, '/sign-in')
  await page.getByRole('button', { name: 'Continue with Email' }).click()
  await page.getByPlaceholder('Email').fill(email)
  await page.getByPlaceholder('Password').fill('correct horse')
  await page.getByRole('button', { name: 'Next', exact: true }).last().click()
  await expect(page).toHaveURL(/verify-email/)
  return readUserId(page)
}

/** The viewer that the app has signed in. */
export const readUserId = (page: Page) => page.evaluate(() => localStorage.getItem('secure:userId') ?? '')

/** The one of a series' sheet, also before that has come: home has a "Play" of its own. */
export const playButton = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: 'Play', exact: true })

/** What has just been opened takes no second tap yet: for taps on a place, which don't wait by themselves. */
export const expectTouchable = (page: Page) => expect(page.getByTestId('touch-shield')).toHaveCount(0)

/** The way to the developer menu. It counts by the page's clock, which on a busy machine begins late. */
export async function holdLogo(page: Page) {
  await page.getByTestId('dev-menu-trigger').filter({ visible: true }).hover()
  await page.mouse.down()
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 2100)))
  await page.mouse.up()
}

/** Requests to the address wait until the given function is called. */
export async function holdBack(page: Page, url: string) {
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

/** The page comes to the front, or another app does. */
export const setVisibility = (page: Page, state: 'hidden' | 'visible') =>
  page.evaluate((visibility) => {
    Object.defineProperty(document, 'visibilityState', { value: visibility, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, state)

/** The page goes to the background and back, as when a viewer looks at another app. */
export async function leaveAndReturn(page: Page) {
  await setVisibility(page, 'hidden')
  await setVisibility(page, 'visible')
}

/** Gives a function that tells what has moved by itself since the page was opened. */
export async function watchMoves(page: Page) {
  await page.addInitScript(() => {
    const moved: string[] = []
    Object.assign(window, { moved })
    new PerformanceObserver((list) => {
      for (const { sources } of list.getEntries() as (PerformanceEntry & {
        sources: { node?: Element }[]
      })[]) {
        moved.push(...sources.map(({ node }) => node?.outerHTML?.slice(0, 300) ?? 'what is gone by now'))
      }
    }).observe({ type: 'layout-shift', buffered: true })
  })
  return () =>
    page.evaluate(async () => {
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
      return (window as unknown as { moved: string[] }).moved
    })
}
