import { expect, type Page } from '@playwright/test'
import { expectTouchable } from './app'

const playlistRoute = /v4\/series\/\d+\/playlist/

interface Item {
  data: { id: number; number: number; protectedStreamUrl: string; subtitlesUrl: string | null }
}

/** Changes the episodes in the service's playlist responses. */
export const changeEpisodes = (page: Page, change: (items: Item[]) => unknown[]) =>
  page.route(playlistRoute, async (route) => {
    const response = await route.fetch()
    const playlist = await response.json()
    await route.fulfill({ response, json: { ...playlist, playlistItems: change(playlist.playlistItems) } })
  })

/** The tap area of the clip in view. The clips above and below also have one, but they are inert. */
export const clipInView = (page: Page) => page.locator('[data-testid="video-tap-area"]:not([inert] *)')

/** File name and position of the clip that is playing. */
export const readPlayingClip = (page: Page) =>
  page.evaluate(() => {
    const clip = [...document.querySelectorAll('video')].find(
      ({ paused, readyState }) => !paused && readyState > 2,
    )
    const name = clip && new URL(clip.currentSrc).pathname.split('/').at(-1)?.replace('.mp4', '')
    return { name, seconds: clip?.currentTime ?? 0 }
  })
export const expectPlaying = (page: Page, name: string) =>
  expect.poll(async () => (await readPlayingClip(page)).name).toBe(name)

/** Jumps to half a second before the end of the clip. */
export const skipToEnd = (page: Page) =>
  page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) {
      if (!clip.paused) clip.currentTime = clip.duration - 0.5
    }
  })

/** Slows clips down, so that none ends before the next action, even on a busy machine. */
export const slowDownClips = (page: Page) =>
  page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) clip.playbackRate = 0.25
  })

/** Pauses or resumes the clip in view. */
export async function tapClip(page: Page) {
  await expectTouchable(page)
  await page.mouse.click(100, 300)
}

/** Taps the seek slider. `part` is between 0 (its start) and 1 (its end). */
export async function seek(page: Page, part: number) {
  const box = await page.getByRole('slider').boundingBox()
  if (!box) throw new Error('There is no slider')
  await expectTouchable(page)
  await page.mouse.click(box.x + box.width * part, box.y + box.height / 2)
}
