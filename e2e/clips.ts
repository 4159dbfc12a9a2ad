import { expect, type Page } from '@playwright/test'

const playlistRoute = /v4\/series\/\d+\/playlist/

interface Item {
  data: { id: number; number: number; protectedStreamUrl: string; subtitlesUrl: string | null }
}

/** Changes the episodes that the service lists for a series. */
export const changeEpisodes = (page: Page, change: (items: Item[]) => unknown[]) =>
  page.route(playlistRoute, async (route) => {
    const response = await route.fetch()
    const playlist = await response.json()
    await route.fulfill({ response, json: { ...playlist, playlistItems: change(playlist.playlistItems) } })
  })

/** Takes the taps; its neighbours have such an area, too. */
export const clipInView = (page: Page) => page.locator('[data-testid="video-tap-area"]:not([inert] *)')

/** Name and time of the clip that moves. */
export const readClip = (page: Page) =>
  page.evaluate(() => {
    const clip = [...document.querySelectorAll('video')].find(
      ({ paused, readyState }) => !paused && readyState > 2,
    )
    const name = clip && new URL(clip.currentSrc).pathname.split('/').at(-1)?.replace('.mp4', '')
    return { name, seconds: clip?.currentTime ?? 0 }
  })
export const expectPlaying = (page: Page, name: string) =>
  expect.poll(async () => (await readClip(page)).name).toBe(name)

/** The current clip has half a second left. */
export const skipToEnd = (page: Page) =>
  page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) {
      if (!clip.paused) clip.currentTime = clip.duration - 0.5
    }
  })
