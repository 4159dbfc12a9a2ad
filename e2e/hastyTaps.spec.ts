import type { Locator, Page } from '@playwright/test'
import { expect, openHome, playButton, test } from './app'
import { clipInView } from './clips'
import { expectStarted, noCountdown, openEpisode, openGate, unlockButton } from './gate'

/** On a busy machine all takes longer, but a tap is no less hasty: from now on the page's time passes at a quarter. */
const slowTime = (page: Page) =>
  page.evaluate(() => {
    const now = performance.now.bind(performance)
    const start = now()
    const later = window.setTimeout.bind(window)
    performance.now = () => start + (now() - start) / 4
    window.setTimeout = ((run: TimerHandler, ms = 0) => later(run, ms * 4)) as typeof setTimeout
  })

/** The second tap lands where the first did, when something else has come there and may take it. */
async function tapTwice(page: Page, target: Locator, hasCome = () => target.waitFor({ state: 'hidden' })) {
  // Where it stands still.
  await target.click({ trial: true })
  const box = await target.boundingBox()
  if (!box) throw new Error('There is nothing to tap')
  const place = [box.x + box.width / 2, box.y + box.height / 2] as const
  await slowTime(page)
  await page.touchscreen.tap(...place)
  await hasCome()
  await page.waitForTimeout(200)
  await page.touchscreen.tap(...place)
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()

async function expectPlayingFromStart(page: Page) {
  const readPositions = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('video')].filter((clip) => !clip.paused).map((clip) => clip.currentTime),
    )
  await expect.poll(readPositions).toHaveLength(1)
  // A pause or a jump would have come by now.
  await page.waitForTimeout(700)
  const positions = await readPositions()
  expect(positions).toHaveLength(1)
  expect(positions[0]).toBeLessThan(5)
}

test('a hasty second tap does not close what a cover has opened', async ({ page }) => {
  await openHome(page)
  const cover = button(page, 'The Wrong Groom')
  // Above the sheet that comes.
  await cover.evaluate((element) => element.scrollIntoView({ block: 'start' }))
  await tapTwice(page, cover, () => playButton(page).waitFor())
  await page.waitForTimeout(1000)
  await expect(page).toHaveURL(/summary/)
})

test('a hasty second tap leaves alone the episode that the list has led to', async ({ page, service }) => {
  await openHome(page)
  await openEpisode(page, 1)
  await expectStarted(service, 1)
  // The first tap brings the sound, the next one the controls.
  await clipInView(page).click()
  await expect(page.getByText('Tap for sound')).toHaveCount(0)
  await clipInView(page).click()
  await button(page, 'Episodes').click()
  await tapTwice(page, button(page, 'Episode 3'))
  await expectPlayingFromStart(page)
  await expectStarted(service, 3)
})

test('a hasty second tap leaves alone the episode that "Unlock Now" has opened', async ({
  page,
  service,
}) => {
  await service.setFlags(noCountdown)
  await openGate(page, service, { coins: 30 })
  await tapTwice(page, unlockButton(page))
  await expect(unlockButton(page)).toHaveCount(0)
  await expectPlayingFromStart(page)
  await expectStarted(service, 4)
})

test('a hasty second tap on "Get Started" chooses no genre', async ({ page }) => {
  // Here a genre comes to lie beneath the finger.
  await page.setViewportSize({ width: 360, height: 640 })
  await page.goto('/')
  await tapTwice(page, page.getByText('Get Started', { exact: true }))
  await page.waitForTimeout(1000)
  await expect(page).toHaveURL(/genre-selection/)
})
