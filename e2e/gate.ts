import type { Page } from '@playwright/test'
import { expect, openHome, readUserId } from './app'
import type { LocalService } from './localService'

/** Three episodes cost nothing, each later one 30 coins. */
const series = 'the_wrong_groom_qnv'
export const unlockRoute = 'v5.series.episode.unlock'

/** For `setFlags`: coins are the only way. */
export const noCountdown = { testWaitTimer: null, testNotifyMeOnCountdown: null }

export const openEpisode = (page: Page, number: number) =>
  page.goto(`/playlist?slug=${series}&episodeNumber=${number}`)

/** Opens the first locked episode as a viewer with so many coins. */
export async function openGate(page: Page, service: LocalService, coins: { coins?: number; bonus?: number }) {
  await openHome(page)
  await expect(page.getByRole('tablist').filter({ hasText: 'More' })).toBeVisible()
  const userId = await readUserId(page)
  await service.grant(userId, coins)
  await openEpisode(page, 4)
  return userId
}

export const unlockButton = (page: Page) => page.getByRole('button', { name: /Unlock Now|Skip the Wait/ })

/** The numbers of the episodes that have started, in their order. */
export const startedEpisodes = async (service: LocalService) =>
  (await service.log()).events
    .filter(({ name }) => name === 'episode-start_playing')
    .map(({ payload }) => payload.episodeNumber)
export const expectStarted = (service: LocalService, number: number) =>
  expect.poll(() => startedEpisodes(service)).toContain(number)
export const unlocksOf = async (service: LocalService) => (await service.requestsTo(unlockRoute)).length
