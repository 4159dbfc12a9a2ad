import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { expect, openHome, test } from './helpers/app'
import { changeEpisodes, clipInView, expectPlaying, readPlayingClip, slowDownClips } from './helpers/clips'
import { createFinger } from './helpers/finger'

const series = 'moonbound_qnv'
const BOTTOM = 844

/** Opens a series whose episodes are all unlocked. */
async function openPlayer(page: Page, clipFolder = `/test/media/${series}/`) {
  await changeEpisodes(page, (items) =>
    items.map(({ data, ...item }) => {
      const name = data.number === 0 ? 'trailer' : `episode-${String(data.number).padStart(2, '0')}`
      const protectedStreamUrl = `${clipFolder}${name}.mp4`
      return { ...item, data: { ...data, protectedStreamUrl, subtitlesUrl: '/lines.srt' } }
    }),
  )
  await openHome(page, `/playlist?slug=${series}&episodeNumber=1`)
}

const readPlayingNames = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('video')]
      .filter(({ paused }) => !paused)
      .map(({ currentSrc }) => currentSrc.match(/([\w-]+)\.mp4/)?.[1]),
  )

test('turns the page for an upward swipe from the bottom edge, and seeks for a sideways one', async ({
  page,
}) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  const finger = await createFinger(page)
  for (const [index, height] of [47, 60, 83].entries()) {
    await finger.swipe(BOTTOM - height, BOTTOM - height - 450)
    await expectPlaying(page, `episode-0${index + 2}`)
  }
  expect((await readPlayingClip(page)).seconds).toBeLessThan(6)
  await slowDownClips(page)
  await finger.drag({ x: 40, y: BOTTOM - 65 }, { x: 300, y: BOTTOM - 60 })
  await expect.poll(async () => (await readPlayingClip(page)).seconds).toBeGreaterThan(8)
  expect((await readPlayingClip(page)).name).toBe('episode-04')
})

test('turns one page for a fast swipe over the whole screen', async ({ page }) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  const finger = await createFinger(page)
  for (const name of ['episode-02', 'episode-03']) {
    await finger.swipe(BOTTOM - 20, 20)
    await expectPlaying(page, name)
  }
  await finger.swipe(20, BOTTOM - 20)
  await expectPlaying(page, 'episode-02')
})

test('only turns the sound on at the first tap, if the browser has blocked it', async ({ page }) => {
  // Browsers treat Playwright's `evaluate` as a user activation. So replace `userActivation` to only count real clicks.
  await page.addInitScript(() => {
    const activation = { hasBeenActive: false }
    Object.defineProperty(navigator, 'userActivation', { value: activation })
    addEventListener('click', () => Object.assign(activation, { hasBeenActive: true }), true)
  })
  await openPlayer(page)
  const hint = page.getByText('Tap for sound')
  await expect(hint).toBeVisible()
  // The title in the clip ends at a fifth of the clip's height.
  await page.setViewportSize({ width: 360, height: 560 })
  await expect.poll(async () => (await hint.boundingBox())?.y).toBeGreaterThan(560 / 5)
  const { y, height } = (await hint.boundingBox()) ?? { y: 0, height: Number.NaN }
  const spinnerHeight = 44
  expect(y + height).toBeLessThan((560 - spinnerHeight) / 2)
  await clipInView(page).click()
  await expect(hint).toHaveCount(0)
  expect(await readPlayingNames(page)).toHaveLength(1)
  await clipInView(page).click()
  await expect.poll(() => readPlayingNames(page)).toEqual([])
})

test('turns a page for each quick press of an arrow key, and for the wheel after them', async ({ page }) => {
  await openPlayer(page)
  await page.mouse.move(300, 300)
  await expectPlaying(page, 'episode-01')
  for (let press = 0; press < 4; press++) await page.keyboard.press('ArrowDown')
  await page.mouse.wheel(0, 100)
  await expectPlaying(page, 'episode-06')
})

test('turns the page if the window is resized right after a key press', async ({ page }) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  await slowDownClips(page)
  await page.evaluate(() => {
    const init = { key: 'ArrowDown', bubbles: true, cancelable: true }
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', init))
    requestAnimationFrame(() => {
      document.body.style.height = '60%'
    })
  })
  await expectPlaying(page, 'episode-02')
})

test('turns one page for each notch of a mouse wheel, even in a high window', async ({ page }) => {
  await page.setViewportSize({ width: 800, height: 1400 })
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  await page.mouse.move(300, 300)
  for (const { way, name } of [
    { way: 100, name: 'episode-02' },
    { way: 100, name: 'episode-03' },
    { way: -100, name: 'episode-02' },
  ]) {
    await page.mouse.wheel(0, way)
    await expectPlaying(page, name)
  }
})

test('turns from the current page with the wheel if smooth scrolling is off', async ({
  playwright,
  baseURL,
}) => {
  const browser = await playwright.chromium.launch({ args: ['--disable-smooth-scrolling'] })
  const page = await browser.newPage({ baseURL })
  await openPlayer(page)
  await page.mouse.move(300, 300)
  await expectPlaying(page, 'episode-01')
  await page.mouse.wheel(0, 100)
  for (const name of ['episode-02', 'episode-03']) {
    await expectPlaying(page, name)
    await page.keyboard.press('ArrowDown')
  }
  await expectPlaying(page, 'episode-04')
  await page.mouse.wheel(0, 100)
  await expectPlaying(page, 'episode-05')
  await browser.close()
})

test('plays one episode at a time when taps interrupt swipes', async ({ page }) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  const finger = await createFinger(page)
  for (let round = 0; round < 8; round++) {
    await finger.swipe(650, 250)
    await page.waitForTimeout(round * 40)
    await finger.tap({ x: 195, y: 400 })
    await finger.swipe(650, 250)
    await page.waitForTimeout(600)
    expect((await readPlayingNames(page)).length).toBeLessThan(2)
  }
})

test('continues with the next episode after a tap with two fingers', async ({ page }) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  const finger = await createFinger(page)
  await finger.tapWithTwo({ x: 120, y: 300 }, { x: 260, y: 500 })
  await page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) if (clip.currentTime > 0) clip.currentTime = 1000
  })
  await expectPlaying(page, 'episode-02')
})

for (const { title, distance, next } of [
  { title: 'is lifted', distance: 0, next: 'episode-02' },
  { title: 'moves a little', distance: 60, next: 'episode-02' },
  { title: 'turns the page', distance: 500, next: 'episode-02' },
]) {
  test(`continues with the next episode if a clip ends under a finger that then ${title}`, async ({
    page,
  }) => {
    // Show a subtitle that disappears while the finger touches it.
    await page.route('**/lines.srt', (route) =>
      route.fulfill({ body: '1\n00:00:00,250 --> 00:00:11,500\nWords\nover\nwords' }),
    )
    await openPlayer(page)
    await expectPlaying(page, 'episode-01')
    await expect(page.getByTestId('subtitles')).toBeVisible()
    const finger = await createFinger(page)
    await finger.down({ x: 195, y: 650 })
    await finger.moveTo({ x: 195, y: 650 - distance / 2 })
    await page.evaluate(() => {
      for (const clip of document.querySelectorAll('video')) if (!clip.paused) clip.currentTime = 1000
    })
    await page.waitForTimeout(500)
    await finger.moveTo({ x: 195, y: 650 - distance })
    await finger.up()
    await expectPlaying(page, next)
    await page.waitForTimeout(1000)
    expect(await readPlayingNames(page)).toEqual([next])
    const tops = await page.evaluate(() =>
      [...document.querySelectorAll('video')].map((clip) => clip.getBoundingClientRect().top),
    )
    expect(tops).toContain(0)
  })
}

test('starts a clip that has loaded in a hidden tab when the tab becomes visible', async ({ page }) => {
  const setVisibility = (visibility: string) => {
    Object.defineProperty(document, 'visibilityState', { value: visibility, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }
  await page.addInitScript(setVisibility, 'hidden')
  const clip = page.waitForResponse(/episode-01\.mp4/)
  await openPlayer(page)
  await clip
  await page.waitForTimeout(500)
  expect(await readPlayingNames(page)).toEqual([])
  await page.evaluate(setVisibility, 'visible')
  await expectPlaying(page, 'episode-01')
})

/** Serves a clip that is too long to be buffered completely. All downloads share a limited bandwidth. */
async function serveLongClip() {
  const clip = readFileSync(join(__dirname, 'long-clip.mp4'))
  let bytesPerMs = (clip.length / 40_000) * 1.7
  /** The last quarter of the clip is only sent after `sendAll` is called, so that a seek to it has to buffer. */
  let end = Math.floor(clip.length * 0.75)
  const downloads = new Map<ServerResponse, number>()
  const server = createServer(({ headers }, response) => {
    const from = Number(headers.range?.match(/\d+/)?.[0] ?? 0)
    response.writeHead(206, {
      'content-type': 'video/mp4',
      'content-range': `bytes ${from}-${clip.length - 1}/${clip.length}`,
      'content-length': clip.length - from,
    })
    response.flushHeaders()
    downloads.set(response, from)
    response.on('close', () => downloads.delete(response))
  }).listen(0)
  await once(server, 'listening')

  let last = Date.now()
  const timer = setInterval(() => {
    const share = Math.ceil(((Date.now() - last) * bytesPerMs) / downloads.size)
    last = Date.now()
    for (const [response, from] of downloads) {
      const to = Math.max(from, Math.min(from + share, end))
      response.write(clip.subarray(from, to))
      downloads.set(response, to)
      if (to < clip.length) continue
      response.end()
      downloads.delete(response)
    }
  }, 50)

  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}/`,
    sendAll() {
      end = clip.length
      bytesPerMs = clip.length
    },
    close() {
      clearInterval(timer)
      server.close()
    },
  }
}

test('gives the clip in view priority on a slow connection, and shows a spinner while it buffers', async ({
  page,
}) => {
  const server = await serveLongClip()
  await page.addInitScript(() => {
    const reportStall = ({ target }: Event) => {
      const { buffered, currentTime } = target as HTMLVideoElement
      // On a busy machine, a clip can stall although it has enough data. Ignore that.
      const hasMore = buffered.length > 0 && buffered.end(buffered.length - 1) > currentTime + 1
      if (!hasMore) document.title = 'Out of data'
    }
    document.addEventListener('waiting', reportStall, true)
  })
  await openPlayer(page, server.url)
  await expectPlaying(page, 'episode-01')
  await expect.poll(async () => (await readPlayingClip(page)).seconds).toBeGreaterThan(1)
  await page.evaluate(() => (document.title = ''))
  await expect.poll(async () => (await readPlayingClip(page)).seconds).toBeGreaterThan(12)
  expect(await page.title()).toBe('')

  const spinner = page.getByRole('progressbar')
  await expect(spinner).toHaveCount(0)
  const finger = await createFinger(page)
  await finger.tap({ x: 350, y: BOTTOM - 65 })
  await expect(spinner).toHaveCount(1)
  server.sendAll()
  await expect(spinner).toHaveCount(0)
  server.close()
})
