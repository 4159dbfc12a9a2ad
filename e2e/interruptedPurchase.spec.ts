import type { Page } from '@playwright/test'
import { expect, test } from './helpers/app'
import {
  countUnlocks,
  expectStarted,
  noCountdown,
  openEpisode,
  openLockedEpisode,
  unlockButton,
} from './helpers/episodes'
import type { LocalService } from './helpers/localService'

const isStored = (page: Page, part: string) =>
  page.evaluate((text) => JSON.stringify(localStorage).includes(text), part)

/** Opens a locked episode that the viewer can pay for, and waits until the device has stored the playlist. */
async function openStoredLockedEpisode(page: Page, service: LocalService) {
  await service.setFlags(noCountdown)
  await openLockedEpisode(page, service, { coins: 30 })
  await expect(unlockButton(page)).toBeVisible()
  await expect.poll(() => isStored(page, 'totalEpisodesPublished')).toBe(true)
}

for (const { moment, isLost } of [
  { moment: 'before the response arrives', isLost: false },
  { moment: 'while the request is retried', isLost: true },
]) {
  test(`plays a paid episode after a restart if the app was closed ${moment}`, async ({
    page,
    context,
    service,
  }) => {
    await openStoredLockedEpisode(page, service)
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
    await expectStarted(service, 4)
  })
}

test('plays an unlocked episode after a restart, even if the playlist cannot be loaded', async ({
  page,
  context,
  service,
}) => {
  await openStoredLockedEpisode(page, service)
  await unlockButton(page).click()
  await expect(unlockButton(page)).toHaveCount(0)
  await page.close()

  const restarted = await context.newPage()
  // Block the playlist request, so that the app has to use the stored playlist.
  await restarted.route(/v4\/series\/\d+\/playlist/, (route) => route.abort())
  await openEpisode(restarted, 4)
  await expectStarted(service, 4)
  expect(await countUnlocks(service)).toBe(1)
})
