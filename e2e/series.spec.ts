import type { Page } from '@playwright/test'
import { backButton, continueWatching, expect, openHome, playButton, tabBar, test } from './helpers/app'
import { changeEpisodes, expectPlaying, readPlayingClip, seek, skipToEnd, tapClip } from './helpers/clips'
import { readProgressReports } from './helpers/episodes'

declare global {
  interface Window {
    /** All video elements that were created, even if they are not in the page. */
    clips: HTMLVideoElement[]
  }
}

const moonbound = 'moonbound_qnv'

const cover = (page: Page, title: string) => page.getByRole('button', { name: title, exact: true }).last()
const subtitle = (page: Page) => page.getByTestId('subtitles')

test('loads the first clip while the sheet of a series is open, and releases it if the sheet is closed', async ({
  page,
  service,
}) => {
  await page.addInitScript(() => {
    window.clips = []
    const create = document.createElement.bind(document)
    document.createElement = (name: string) => {
      const element = create(name)
      if (element instanceof HTMLVideoElement) window.clips.push(element)
      return element
    }
  })
  const requests: string[] = []
  page.on('request', (request) => {
    if (request.url().includes('.mp4')) requests.push(new URL(request.url()).pathname)
  })
  const readClips = () =>
    page.evaluate(() => window.clips.filter((clip) => clip.readyState > 2).map(({ paused }) => paused))

  await openHome(page)
  await cover(page, 'Moonbound').click()
  await expect.poll(readClips).toEqual([true])
  await page.getByRole('button', { name: 'Dismiss' }).last().click()
  await expect.poll(readClips).toEqual([])
  await cover(page, 'The Wrong Groom').click()
  await expect.poll(readClips).toEqual([true])
  await expect.poll(() => service.eventNames()).toContain('summary_screen-closed')
  expect(
    (await service.eventNames()).filter((name) => /^(series|episode|video|playlist)/.test(name)),
  ).toEqual([])
  expect(await readProgressReports(service)).toEqual([])

  await playButton(page).click()
  await expectPlaying(page, 'trailer')
  expect(requests.filter((path) => path.endsWith('trailer.mp4'))).toEqual([
    '/media/moonbound_qnv/trailer.mp4',
    '/media/the_wrong_groom_qnv/trailer.mp4',
  ])
})

test('plays the episode of a link, and opens the home screen for an unknown series', async ({ page }) => {
  await openHome(page, `/playlist?slug=${moonbound}`)
  await expectPlaying(page, 'trailer')
  await page.goto(`/playlist?slug=${moonbound}&episodeNumber=2`)
  await expectPlaying(page, 'episode-02')
  expect((await readPlayingClip(page)).seconds).toBeLessThan(4)
  // A reload must not return to episode 2, which the link has opened.
  await skipToEnd(page)
  await expectPlaying(page, 'episode-03')
  await page.reload()
  await expectPlaying(page, 'episode-03')
  // After a reload, the first tap may only turn on the sound. The next one pauses the clip, which shows the button.
  await expect(async () => {
    await tapClip(page)
    await expect(backButton(page)).toBeVisible({ timeout: 1000 })
  }).toPass()
  await backButton(page).click()
  await expect(continueWatching(page)).toHaveAccessibleName('Moonbound')

  for (const query of ['slug=no_such_series', 'slug=ember_and_oath_qnv', 'seriesId=abc']) {
    await page.goto(`/playlist?${query}`)
    await expect(tabBar(page)).toBeVisible()
    expect(new URL(page.url()).pathname, query).toBe('/')
    await expect(page.getByText('Series not found')).toHaveCount(query.startsWith('slug') ? 1 : 0)
  }
})

test('shows the subtitles of each episode, and plays episodes without subtitles', async ({ page }) => {
  await changeEpisodes(page, (items) =>
    items.map(({ data, ...item }) => ({
      ...item,
      data: { ...data, subtitlesUrl: `/lines-${data.number}.srt` },
    })),
  )
  await page.route('**/lines-*.srt', (route) => {
    const number = route
      .request()
      .url()
      .match(/\d+(?=\.srt)/)?.[0]
    if (number === '2') return route.fulfill({ status: 404 })
    return route.fulfill({ body: `1\n00:00:00,250 --> 00:00:08,000\nWords of ${number}` })
  })
  await openHome(page, `/playlist?slug=${moonbound}`)
  await expect(subtitle(page)).toHaveText('Words of 0')
  await tapClip(page)
  await seek(page, 0.8)
  await expect(subtitle(page)).toHaveCount(0)
  await seek(page, 0.2)
  await expect(subtitle(page)).toHaveText('Words of 0')

  await tapClip(page)
  await expectPlaying(page, 'trailer')
  await skipToEnd(page)
  await expect(subtitle(page)).toHaveText('Words of 1')
  await expectPlaying(page, 'episode-01')
  await skipToEnd(page)
  await expectPlaying(page, 'episode-02')
  await expect(subtitle(page)).toHaveCount(0)
})

test('opens any episode from a list of 60, except those behind a locked one', async ({ page }) => {
  const firstLocked = 35
  const streamOf = (number: number) =>
    number < firstLocked
      ? `/test/media/signed_by_the_billionaire_qnv/episode-${String(number).padStart(2, '0')}.mp4`
      : ''
  await changeEpisodes(page, ([trailer, ...items]) => [
    trailer,
    ...Array.from({ length: firstLocked + 1 }, (_, index) => {
      const number = index + 1
      const data = { ...items[0]?.data, id: 100_000 + number, number, protectedStreamUrl: streamOf(number) }
      return { ...trailer, data: { ...data, cost: streamOf(number) ? 0 : 30 } }
    }),
  ])
  await openHome(page, '/playlist?slug=signed_by_the_billionaire_qnv')
  await expectPlaying(page, 'trailer')
  await tapClip(page)
  const list = page.getByRole('button', { name: 'Episodes' })
  const episode = (number: number) =>
    page.getByRole('button', {
      name: `Episode ${number}${number < firstLocked ? '' : ', Locked'}`,
      exact: true,
    })
  await list.click()
  await expect(page.getByRole('tab').filter({ hasText: ' - ' })).toHaveText(['0 - 24', '25 - 49', '50 - 60'])
  const lastTab = page.getByRole('tab', { name: '50 - 60' })
  await lastTab.click()
  const portrait = page.viewportSize() ?? { width: 0, height: 0 }
  for (const size of [{ width: 1280, height: 800 }, portrait]) {
    await page.setViewportSize(size)
    // Wait for the scroll events that the new width causes.
    await page.waitForTimeout(300)
    await expect(episode(50)).toBeInViewport()
    await expect(lastTab).toHaveAttribute('aria-selected', 'true')
  }
  await page.getByRole('tab', { name: '25 - 49' }).click()
  await episode(30).click()
  await expectPlaying(page, 'episode-30')
  // Wait until the controls of the previous episode have faded out.
  await expect(list).toHaveCount(0)
  await tapClip(page)

  await list.click()
  await episode(firstLocked + 1).click()
  await expect(page.getByText("Don't miss the previous episodes!")).toBeVisible()
  await episode(firstLocked).click()
  await expect(page.getByText(`${firstLocked} / 60`)).toBeVisible()
  await expect(page.getByRole('button', { name: /Skip the Wait/ })).toBeVisible()
})

test('shows the tab of the current episode when the list of a long series opens', async ({ page }) => {
  await page.route(/v4\/series\/\d+\/playlist/, async (route) => {
    const response = await route.fetch()
    const { playlistItems, ...playlist } = await response.json()
    const [{ data, ...item }] = playlistItems
    const items = Array.from({ length: 150 }, (_, index) => ({
      ...item,
      data: { ...data, id: index + 1, number: index + 1 },
    }))
    await route.fulfill({
      response,
      json: { ...playlist, playlistItems: items, totalEpisodesPublished: items.length },
    })
  })
  await openHome(page, `/playlist?slug=${moonbound}&episodeNumber=140`)
  await expectPlaying(page, 'trailer')
  await tapClip(page)
  await page.getByRole('button', { name: 'Episodes' }).click()
  const tab = page.getByRole('tab', { name: '126 - 150' })
  await expect(tab).toHaveAttribute('aria-selected', 'true')
  // The last tab can be cut off by a fraction of a pixel.
  await expect(tab).toBeInViewport({ ratio: 0.99 })
})

test('retries a stream that fails', async ({ page }) => {
  await page.route('**/trailer.mp4*', (route) => route.abort(), { times: 2 })
  await openHome(page, `/playlist?slug=${moonbound}`)
  await expectPlaying(page, 'trailer')
})

test('opens the player automatically after an outage', async ({ page }) => {
  const api = '**/api/qnv/**'
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  await page.route(api, (route) => route.fulfill({ status: 502, body: '<html>Bad gateway</html>' }))
  await page.goto(`/playlist?slug=${moonbound}`)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await page.unroute(api)
  await expectPlaying(page, 'trailer')
})

test('limits its retries of a stream that always fails, and can be closed', async ({ page }) => {
  let requests = 0
  await page.route('**/trailer.mp4*', (route) => {
    requests += 1
    return route.abort()
  })
  await openHome(page, `/playlist?slug=${moonbound}`)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await page.waitForTimeout(3000)
  expect(requests).toBeLessThan(7)
  await backButton(page).click()
  await expect(tabBar(page)).toBeVisible()
})

test('reports an opened series to the attribution service', async ({ page, service }) => {
  await page.addInitScript(() => {
    window.testDevice = { attribution: {} }
  })
  await openHome(page, `/playlist?slug=${moonbound}`)
  const readReports = async () =>
    (await service.log()).events.filter(({ name }) => name === 'adjust-event-tracked')
  await expect.poll(readReports).toHaveLength(1)
  expect(JSON.stringify(await readReports())).toContain('view_content')
})
