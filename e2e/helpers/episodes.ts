import type { Page } from '@playwright/test'
import { expect, openHome, readUserId, tabBar } from './app'
import type { LocalService } from './localService'

/** A series whose first three episodes are free. Each later one costs 30 coins. */
const series = 'the_wrong_groom_qnv'
export const unlockRoute = 'v5.series.episode.unlock'

/** Flags that turn countdowns off, so that episodes can only be unlocked with coins. */
export const noCountdown = { testWaitTimer: null, testNotifyMeOnCountdown: null }

export const openEpisode = (page: Page, number: number) =>
  page.goto(`/playlist?slug=${series}&episodeNumber=${number}`)

/** Opens the first locked episode for a viewer with the given coins. */
export async function openLockedEpisode(
  page: Page,
  service: LocalService,
  coins: { coins?: number; bonus?: number },
) {
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  const userId = await readUserId(page)
  await service.grant(userId, coins)
  await openEpisode(page, 4)
  return userId
}

export const unlockButton = (page: Page) => page.getByRole('button', { name: /Unlock Now|Skip the Wait/ })

/** Numbers of the episodes that have started, in the order in which they started. */
export const readStartedEpisodes = async (service: LocalService) =>
  (await service.log()).events
    .filter(({ name }) => name === 'episode-start_playing')
    .map(({ payload }) => payload.episodeNumber)
export const expectStarted = (service: LocalService, number: number) =>
  expect.poll(() => readStartedEpisodes(service)).toContain(number)
export const countUnlocks = async (service: LocalService) => (await service.requestsTo(unlockRoute)).length

/** The progress reports that the app has sent to the service. */
export const readProgressReports = async (service: LocalService) =>
  (await service.log()).requests
    .filter(({ route }) => route?.startsWith('v3.series.progress'))
    .map(({ body }) => body ?? {})
