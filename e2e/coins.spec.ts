import type { Page } from '@playwright/test'
import { expect, leaveAndReturn, openHome, playButton, test } from './app'
import {
  expectStarted,
  noCountdown,
  openEpisode,
  openGate,
  startedEpisodes,
  unlockButton,
  unlockRoute,
  unlocksOf,
} from './gate'

const autoUnlock = (page: Page) => page.getByRole('checkbox', { name: 'Auto-unlock next episode' })
const dialog = (page: Page) => page.getByRole('dialog')

test('one press buys the episode with coins and rewards together', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openGate(page, service, { coins: 20, bonus: 20 })
  await expect(page.getByText('30 Coins')).toBeVisible()
  await expect(page.getByText('40', { exact: true })).toBeVisible()
  await unlockButton(page).click()
  await expectStarted(service, 4)
  await expect(unlockButton(page)).toHaveCount(0)

  for (const _ of ['next episode', 'reload']) {
    await openEpisode(page, 5)
    await expect(page.getByText('10', { exact: true })).toBeVisible()
  }
  await expect.poll(() => unlocksOf(service)).toBe(1)
})

test('auto-unlock buys the next episode ahead, until it is turned off in the gate', async ({
  page,
  service,
}) => {
  await service.setFlags(noCountdown)
  const userId = await openGate(page, service, { coins: 70 })
  await unlockButton(page).click()
  await expectStarted(service, 4)
  await expect.poll(() => unlocksOf(service)).toBe(2)
  await page.mouse.wheel(0, 844)
  await expectStarted(service, 5)
  await expect(unlockButton(page)).toHaveCount(0)

  // The rewards are not spent without a press.
  await service.grant(userId, { bonus: 60 })
  await openEpisode(page, 6)
  await expect(autoUnlock(page)).toBeChecked()
  await autoUnlock(page).click()
  await unlockButton(page).click()
  await expectStarted(service, 6)

  await service.grant(userId, { coins: 100 })
  await openEpisode(page, 7)
  await expect(unlockButton(page)).toBeVisible()
  await expect(autoUnlock(page)).not.toBeChecked()
  await expect.poll(() => unlocksOf(service)).toBe(3)
})

test('auto-unlock that was turned off again buys nothing, though the first answer is late', async ({
  page,
  service,
}) => {
  const changeRoute = 'v1.series.updateAutoUnlock'
  await service.setFlags(noCountdown)
  await openGate(page, service, { coins: 200 })
  await openEpisode(page, 3)
  await expect.poll(() => service.requestsTo('v3.series.progress.update')).not.toHaveLength(0)

  await page.goto('/more/series-auto-unlock')
  const choice = page.getByRole('switch', { name: 'The Wrong Groom' })
  await service.planAnswer({ route: changeRoute, delayMs: 1500 })
  await choice.click()
  await expect(choice).toBeChecked()
  await choice.click()
  const choices = async () => (await service.requestsTo(changeRoute)).map(({ body }) => body?.autoUnlock)
  await expect.poll(choices).toHaveLength(2)
  expect(await choices()).toEqual([true, false])
  await expect(choice).not.toBeChecked()

  await openEpisode(page, 4)
  await expect(unlockButton(page)).toBeVisible()
  await expect(autoUnlock(page)).not.toBeChecked()
  expect(await unlocksOf(service)).toBe(0)
})

test('a new price is told once, and the next press pays it', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  // The playlist was fetched before the price went up.
  await page.route(
    /v4\/series\/\d+\/playlist/,
    async (route) => {
      const response = await route.fetch()
      await route.fulfill({ response, body: (await response.text()).replaceAll('"cost":30', '"cost":20') })
    },
    { times: 1 },
  )
  await openGate(page, service, { coins: 50 })
  await page.getByText('20 Coins').waitFor()
  await unlockButton(page).click()
  await expect(dialog(page)).toContainText('Episode price was updated from 20 to 30 coins')
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(page.getByText('30 Coins')).toBeVisible()
  await unlockButton(page).click()
  await expectStarted(service, 4)
})

test('a refusal is told once and costs nothing', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openGate(page, service, { coins: 50 })
  await service.planAnswer({ route: unlockRoute, status: 403, body: {} })
  await unlockButton(page).click()
  await expect(dialog(page)).toContainText('Something went wrong')
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(page.getByText('50', { exact: true })).toBeVisible()
  await expect.poll(() => unlocksOf(service)).toBe(1)
})

test('an unlock whose answer is lost is charged once and plays', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openGate(page, service, { coins: 50 })
  // Lost on the way: a connection that the service cuts off is tried again by the browser itself.
  await page.route(
    '**/unlock',
    async (route) => {
      await route.fetch()
      await route.abort()
    },
    { times: 2 },
  )
  await unlockButton(page).click()
  await expectStarted(service, 4)
  await expect.poll(() => unlocksOf(service)).toBe(3)
  await openEpisode(page, 5)
  await expect(page.getByText('20', { exact: true })).toBeVisible()
})

test('without a network the viewer stays at the episode and can try again', async ({ page, service }) => {
  await service.setFlags(noCountdown)
  await openGate(page, service, { coins: 50 })
  await expect(unlockButton(page)).toBeVisible()
  await page.route('**/api/qnv/**', (route) => route.abort())
  await unlockButton(page).click()
  await expect(dialog(page)).toContainText('Something went wrong')
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await page.unroute('**/api/qnv/**')
  await unlockButton(page).click()
  await expectStarted(service, 4)
})

test('the wait opens episodes for nothing, also after a restart', async ({ page, service }) => {
  await service.setFlags({
    testWaitTimerMetadata: {
      variant: 'short',
      payload: { numberOfEpisodesToUnlockAfterWaitTime: 2, waitTimeInMinutes: 0.25 },
    },
  })
  await openGate(page, service, {})
  await expect(page.getByRole('timer')).toContainText('0:00:')
  await page.reload()
  await expectStarted(service, 4)
  await expect.poll(() => service.requestsTo('v5.series.progress.startCountdown')).toHaveLength(1)
  await openEpisode(page, 5)
  await expectStarted(service, 5)
})

test('one wait after the other opens an episode', async ({ page, service }) => {
  await service.setFlags({
    testWaitTimerMetadata: {
      variant: 'shortest',
      payload: { numberOfEpisodesToUnlockAfterWaitTime: 1, waitTimeInMinutes: 0.05 },
    },
  })
  await openGate(page, service, {})
  await expectStarted(service, 4)
  await page.mouse.wheel(0, 844)
  await expectStarted(service, 5)
  await expect(dialog(page)).toHaveCount(0)
  expect(await unlocksOf(service)).toBe(2)
  const ends = (await service.eventNames()).filter((name) => name === 'countdown-timer-done')
  expect(ends).toHaveLength(2)
})

test('a wrong clock hides the countdown until it is right again', async ({ page, service }) => {
  const message = page.getByText(/Your device's time is incorrect/)
  await openGate(page, service, {})
  await expect(page.getByRole('timer')).toBeVisible()
  await service.moveClock(3_600_000)
  await leaveAndReturn(page)
  await expect(message).toBeVisible()
  await expect(page.getByRole('timer')).toHaveCount(0)
  await service.moveClock(0)
  await leaveAndReturn(page)
  await expect(page.getByRole('timer')).toBeVisible()
  await expect(message).toHaveCount(0)
})

test('a series leads on to the rating prompt and the next series, and back does not return to it', async ({
  page,
  service,
}) => {
  // The trailer is all there is of it.
  await page.route(
    /v4\/series\/\d+\/playlist/,
    async (route) => {
      const response = await route.fetch()
      const playlist = await response.json()
      const playlistItems = playlist.playlistItems.slice(0, 1)
      await route.fulfill({ response, json: { ...playlist, playlistItems } })
    },
    { times: 1 },
  )
  await openHome(page)
  await page.getByRole('button', { name: 'The Wrong Groom' }).first().click()
  await playButton(page).click()
  await expectStarted(service, 0)
  const finished = page.url()
  await page.evaluate(() => {
    for (const video of document.querySelectorAll('video')) {
      if (!video.paused) video.currentTime = video.duration - 0.5
    }
  })

  await expect(page.getByText("Loving what you're watching?")).toBeVisible()
  await page.getByRole('button', { name: 'Dismiss' }).last().click()
  await expect(page).toHaveURL(/recommendation/)
  await expect(page).toHaveURL(/playlist.*source=recommendation_screen/)
  expect(page.url()).not.toBe(finished)
  await expect.poll(async () => (await startedEpisodes(service)).length).toBe(2)
  await page.goBack()
  await expect(page.getByRole('tablist').filter({ hasText: 'More' })).toBeVisible()
})
