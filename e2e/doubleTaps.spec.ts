import type { Locator, Page } from '@playwright/test'
import { expect, openHome, playButton, test } from './helpers/app'
import { clipInView } from './helpers/clips'
import { expectStarted, noCountdown, openEpisode, openLockedEpisode, unlockButton } from './helpers/episodes'

/**
 * Slows the page's clock down. The app ignores a second tap only for a moment after the screen has changed, and a busy
 * machine could send it later.
 */
const slowDownTime = (page: Page) =>
  page.evaluate(() => {
    const now = performance.now.bind(performance)
    const start = now()
    const later = window.setTimeout.bind(window)
    performance.now = () => start + (now() - start) / 4
    window.setTimeout = ((run: TimerHandler, ms = 0) => later(run, ms * 4)) as typeof setTimeout
  })

/** Taps the target, waits until the screen has changed, and taps the same point again. */
async function tapTwice(
  page: Page,
  target: Locator,
  waitForChange = () => target.waitFor({ state: 'hidden' }),
) {
  // Wait until the target has stopped moving. With `trial`, Playwright doesn't click.
  await target.click({ trial: true })
  const box = await target.boundingBox()
  if (!box) throw new Error('There is nothing to tap')
  const point = [box.x + box.width / 2, box.y + box.height / 2] as const
  await slowDownTime(page)
  await page.touchscreen.tap(...point)
  await waitForChange()
  await page.waitForTimeout(200)
  await page.touchscreen.tap(...point)
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()

async function expectPlayingFromStart(page: Page) {
  const readPositions = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('video')].filter((clip) => !clip.paused).map((clip) => clip.currentTime),
    )
  await expect.poll(readPositions).toHaveLength(1)
  // Wait long enough to see whether the second tap pauses the clip or seeks.
  await page.waitForTimeout(700)
  const positions = await readPositions()
  expect(positions).toHaveLength(1)
  expect(positions[0]).toBeLessThan(5)
}

test('a double tap on a cover opens its series and does not close it again', async ({ page }) => {
  await openHome(page)
  const cover = button(page, 'The Wrong Groom')
  // Scroll the cover to the top, so that the sheet opens below it. The second tap is then outside the sheet, and could
  // close it.
  await cover.evaluate((element) => element.scrollIntoView({ block: 'start' }))
  await tapTwice(page, cover, () => playButton(page).waitFor())
  await page.waitForTimeout(1000)
  await expect(page).toHaveURL(/summary/)
})

test('a double tap in the list of episodes does not pause the chosen episode', async ({ page, service }) => {
  await openHome(page)
  await openEpisode(page, 1)
  await expectStarted(service, 1)
  // The first tap turns the sound on, the second one shows the controls.
  await clipInView(page).click()
  await expect(page.getByText('Tap for sound')).toHaveCount(0)
  await clipInView(page).click()
  await button(page, 'Episodes').click()
  await tapTwice(page, button(page, 'Episode 3'))
  await expectPlayingFromStart(page)
  await expectStarted(service, 3)
})

test('a double tap on "Unlock Now" does not pause the unlocked episode', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openLockedEpisode(page, service, { coins: 30 })
  await tapTwice(page, unlockButton(page))
  await expect(unlockButton(page)).toHaveCount(0)
  await expectPlayingFromStart(page)
  await expectStarted(service, 4)
})

test('a double tap on "Get Started" does not choose a genre', async ({ page }) => {
  // In a window of this size, a genre appears at the point where "Get Started" was.
  await page.setViewportSize({ width: 360, height: 640 })
  await page.goto('/')
  await tapTwice(page, page.getByText('Get Started', { exact: true }))
  await page.waitForTimeout(1000)
  await expect(page).toHaveURL(/genre-selection/)
})
