import type { Page } from '@playwright/test'
import { expect, test } from './app'
import { expectStarted, noCountdown, openEpisode, openGate, unlockButton, unlocksOf } from './gate'
import type { LocalService } from './localService'

/** What the device would show after a restart. */
const isStored = (page: Page, part: string) =>
  page.evaluate((text) => JSON.stringify(localStorage).includes(text), part)

/** A viewer with the price of one episode meets it locked, as the device has stored it. */
async function meetLockedEpisode(page: Page, service: LocalService) {
  await service.setFlags(noCountdown)
  await openGate(page, service, { coins: 30 })
  await expect(unlockButton(page)).toBeVisible()
  await expect.poll(() => isStored(page, 'totalEpisodesPublished')).toBe(true)
}

for (const { moment, isLost } of [
  { moment: 'before the answer has come', isLost: false },
  { moment: 'while a lost answer is asked for again', isLost: true },
]) {
  test(`an episode paid ${moment} when the app is closed opens for one press`, async ({
    page,
    context,
    service,
  }) => {
    await meetLockedEpisode(page, service)
    const payment = new Promise<void>((resolve) => {
      void page.route('**/unlock', async (route) => {
        await route.fetch()
        resolve()
        if (isLost) await route.abort()
      })
    })
    await unlockButton(page).click()
    await payment
    await page.close()

    const restarted = await context.newPage()
    await openEpisode(restarted, 4)
    await unlockButton(restarted).click()
    await expectStarted(service, 4)
  })
}

test('an episode that opens as the app is closed is open at the next start', async ({
  page,
  context,
  service,
}) => {
  await meetLockedEpisode(page, service)
  await unlockButton(page).click()
  await expect(unlockButton(page)).toHaveCount(0)
  await page.close()

  const restarted = await context.newPage()
  // What the device has stored must do.
  await restarted.route(/v4\/series\/\d+\/playlist/, (route) => route.abort())
  await openEpisode(restarted, 4)
  await expectStarted(service, 4)
  expect(await unlocksOf(service)).toBe(1)
})
