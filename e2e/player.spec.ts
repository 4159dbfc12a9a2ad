import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { expect, openHome, test } from './app'
import { changeEpisodes, clipInView, expectPlaying, readClip } from './clips'
import { createFinger } from './finger'

const series = 'moonbound_qnv'
const BOTTOM = 844

/** The series with each of its episodes open. */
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

const readPlaying = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('video')]
      .filter(({ paused }) => !paused)
      .map(({ currentSrc }) => currentSrc.match(/([\w-]+)\.mp4/)?.[1]),
  )

test('a thumb that starts at the bottom edge turns the page; sideways it moves the clip', async ({
  page,
}) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  const finger = await createFinger(page)
  for (const [index, height] of [47, 60, 83].entries()) {
    await finger.swipe(BOTTOM - height, BOTTOM - height - 450)
    await expectPlaying(page, `episode-0${index + 2}`)
  }
  expect((await readClip(page)).seconds).toBeLessThan(6)
  await page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) clip.playbackRate = 0.25
  })
  await finger.drag({ x: 40, y: BOTTOM - 65 }, { x: 300, y: BOTTOM - 60 })
  await expect.poll(async () => (await readClip(page)).seconds).toBeGreaterThan(8)
  expect((await readClip(page)).name).toBe('episode-04')
})

test('where the browser allows no sound yet, the first tap brings it and does nothing else', async ({
  page,
}) => {
  // To the browser each question of a test is a touch.
  await page.addInitScript(() => {
    const activation = { hasBeenActive: false }
    Object.defineProperty(navigator, 'userActivation', { value: activation })
    addEventListener('click', () => Object.assign(activation, { hasBeenActive: true }), true)
  })
  await openPlayer(page)
  const hint = page.getByText('Tap for sound')
  await expect(hint).toBeVisible()
  await clipInView(page).click()
  await expect(hint).toHaveCount(0)
  expect(await readPlaying(page)).toHaveLength(1)
  await clipInView(page).click()
  await expect.poll(() => readPlaying(page)).toEqual([])
})

test('the arrow keys turn the pages before anything was touched', async ({ page }) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  await page.keyboard.press('ArrowDown')
  await expectPlaying(page, 'episode-02')
})

test('each notch of a wheel turns a page of a high window', async ({ page }) => {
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

test('whoever taps in the middle of a swipe hears one episode', async ({ page }) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  const finger = await createFinger(page)
  for (let round = 0; round < 8; round++) {
    await finger.swipe(650, 250)
    await page.waitForTimeout(round * 40)
    await finger.tap({ x: 195, y: 400 })
    await finger.swipe(650, 250)
    await page.waitForTimeout(600)
    expect((await readPlaying(page)).length).toBeLessThan(2)
  }
})

test('an episode that two fingers have tapped leads to the next one', async ({ page }) => {
  await openPlayer(page)
  await expectPlaying(page, 'episode-01')
  const finger = await createFinger(page)
  await finger.tapWithTwo({ x: 120, y: 300 }, { x: 260, y: 500 })
  await page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) if (clip.currentTime > 0) clip.currentTime = 1000
  })
  await expectPlaying(page, 'episode-02')
})

for (const { title, way, next } of [
  { title: 'lets go', way: 0, next: 'episode-02' },
  { title: 'goes back', way: 60, next: 'episode-02' },
  { title: 'turns the page', way: 500, next: 'episode-02' },
]) {
  test(`an episode that ends under a finger that ${title} leads to the next one`, async ({ page }) => {
    // The finger lies on a line that goes away beneath it.
    await page.route('**/lines.srt', (route) =>
      route.fulfill({ body: '1\n00:00:00,250 --> 00:00:11,500\nWords\nover\nwords' }),
    )
    await openPlayer(page)
    await expectPlaying(page, 'episode-01')
    await expect(page.getByTestId('subtitles')).toBeVisible()
    const finger = await createFinger(page)
    await finger.down({ x: 195, y: 650 })
    await finger.moveTo({ x: 195, y: 650 - way / 2 })
    await page.evaluate(() => {
      for (const clip of document.querySelectorAll('video')) if (!clip.paused) clip.currentTime = 1000
    })
    await page.waitForTimeout(500)
    await finger.moveTo({ x: 195, y: 650 - way })
    await finger.up()
    await expectPlaying(page, next)
    await page.waitForTimeout(1000)
    expect(await readPlaying(page)).toEqual([next])
    const tops = await page.evaluate(() =>
      [...document.querySelectorAll('video')].map((clip) => clip.getBoundingClientRect().top),
    )
    expect(tops).toContain(0)
  })
}

test('a clip that loads in a hidden tab starts when the tab is seen', async ({ page }) => {
  const setVisibility = (visibility: string) => {
    Object.defineProperty(document, 'visibilityState', { value: visibility, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }
  await page.addInitScript(setVisibility, 'hidden')
  await openPlayer(page)
  await page.waitForFunction(() =>
    [...document.querySelectorAll('video')].some(({ readyState }) => readyState > 2),
  )
  await page.waitForTimeout(500)
  expect(await readPlaying(page)).toEqual([])
  await page.evaluate(setVisibility, 'visible')
  await expectPlaying(page, 'episode-01')
})

/** A clip long enough to run dry, over a line of its own: all that is asked for shares its speed. */
async function serveLongClip() {
  const clip = readFileSync(join(__dirname, 'long-clip.mp4'))
  let bytesPerMs = (clip.length / 40_000) * 1.7
  /** However long a busy machine takes, the last quarter hasn't come before the test says so. */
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
    bringAll() {
      end = clip.length
      bytesPerMs = clip.length
    },
    close() {
      clearInterval(timer)
      server.close()
    },
  }
}

test('on a slow line the clip in view has what it needs, and a standstill is shown quietly', async ({
  page,
}) => {
  const line = await serveLongClip()
  await page.addInitScript(() => {
    const tell = ({ target }: Event) => {
      const { buffered, currentTime } = target as HTMLVideoElement
      // On a busy machine a clip also stands still with all that it needs.
      const hasMore = buffered.length > 0 && buffered.end(buffered.length - 1) > currentTime + 1
      if (!hasMore) document.title = 'It stands still'
    }
    document.addEventListener('waiting', tell, true)
  })
  await openPlayer(page, line.url)
  await expectPlaying(page, 'episode-01')
  await expect.poll(async () => (await readClip(page)).seconds).toBeGreaterThan(1)
  await page.evaluate(() => (document.title = ''))
  await expect.poll(async () => (await readClip(page)).seconds).toBeGreaterThan(12)
  expect(await page.title()).toBe('')

  const sign = page.getByRole('progressbar')
  await expect(sign).toHaveCount(0)
  const finger = await createFinger(page)
  await finger.tap({ x: 350, y: BOTTOM - 65 })
  await expect(sign).toHaveCount(1)
  line.bringAll()
  await expect(sign).toHaveCount(0)
  line.close()
})
