import type { Page } from '@playwright/test'
import { expect, expectTouchable, holdBack, openHome, playButton, test } from './app'
import { changeEpisodes, expectPlaying, readClip, skipToEnd } from './clips'
import type { LocalService } from './localService'

declare global {
  interface Window {
    /** Also those outside the page. */
    clips: HTMLVideoElement[]
  }
}

const moonbound = 'moonbound_qnv'

const cover = (page: Page, title: string) => page.getByRole('button', { name: title, exact: true }).last()
const shelf = (page: Page, title: string) =>
  page.getByRole('heading', { name: title, exact: true }).locator('..').getByRole('button')
const continueWatching = (page: Page) => shelf(page, 'Continue Watching')
const slider = (page: Page) => page.getByRole('slider')
const subtitle = (page: Page) => page.getByTestId('subtitles')
const tabs = (page: Page) => page.getByRole('tablist').filter({ hasText: 'More' })
const dismiss = (page: Page) => page.getByRole('button', { name: 'Back' })
/** Leaves a clip that plays: the controls may have gone by then, but not for who goes by the keyboard. */
async function leavePlaying(page: Page) {
  await page.keyboard.press('Tab')
  await dismiss(page).press('Enter')
}
/** Pauses the clip or lets it go on. */
async function tapClip(page: Page) {
  await expectTouchable(page)
  await page.mouse.click(100, 300)
}

async function seek(page: Page, part: number) {
  const box = await slider(page).boundingBox()
  if (!box) throw new Error('There is no slider')
  await expectTouchable(page)
  await page.mouse.click(box.x + box.width * part, box.y + box.height / 2)
}

/** Leaves a busy machine time to act before the clip is over. */
const slowDown = (page: Page) =>
  page.evaluate(() => {
    for (const clip of document.querySelectorAll('video')) clip.playbackRate = 0.25
  })

/** What the service was told of the viewer's place. */
const readReports = async (service: LocalService) =>
  (await service.log()).requests
    .filter(({ route }) => route?.startsWith('v3.series.progress'))
    .map(({ body }) => body ?? {})

test('home shows what is served, and a series that was begun stands first and opens the player', async ({
  page,
}) => {
  const [answer] = await Promise.all([page.waitForResponse('**/v4/discovery/shelves*'), openHome(page)])
  const shelves: { title: string; data: unknown[] }[] = (await answer.json()).shelves
  const titles = shelves.filter(({ data }) => data.length > 0).map(({ title }) => title)
  expect(titles.length).toBeLessThan(shelves.length)
  await expect(page.getByRole('heading')).toHaveText([/./, ...titles])

  for (const title of ['Moonbound', 'The Wrong Groom']) {
    await cover(page, title).click()
    await expect(page).toHaveURL(/summary/)
    await playButton(page).click()
    await expectPlaying(page, 'trailer')
    await tapClip(page)
    await dismiss(page).click()
    await expect(continueWatching(page).first()).toHaveAccessibleName(title)
  }
  await continueWatching(page).last().click()
  await expect(page).toHaveURL(/playlist.*moonbound/)
  await expectPlaying(page, 'trailer')
})

test('a series gets ready while its sheet is open, and a sheet that is closed leaves nothing behind', async ({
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
  const loads: string[] = []
  page.on('request', (request) => {
    if (request.url().includes('.mp4')) loads.push(new URL(request.url()).pathname)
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
  expect(await readReports(service)).toEqual([])

  await playButton(page).click()
  await expectPlaying(page, 'trailer')
  expect(loads.filter((path) => path.endsWith('trailer.mp4'))).toEqual([
    '/media/moonbound_qnv/trailer.mp4',
    '/media/the_wrong_groom_qnv/trailer.mp4',
  ])
})

async function watchHalfOfTrailer(page: Page) {
  await openHome(page)
  await cover(page, 'Moonbound').click()
  await playButton(page).click()
  await expectPlaying(page, 'trailer')
  await slowDown(page)
  await seek(page, 0.52)
  await expect.poll(async () => (await readClip(page)).seconds).toBeGreaterThan(8.3)
}

for (const { state, isGone } of [
  { state: 'up', isGone: false },
  { state: 'down', isGone: true },
]) {
  test(`who leaves while an episode plays goes on there after a restart with the service ${state}`, async ({
    page,
    service,
  }) => {
    await watchHalfOfTrailer(page)
    await leavePlaying(page)
    await expect(tabs(page)).toBeVisible()
    await expect.poll(async () => (await readReports(service)).at(-1)?.currentPosition).toBeGreaterThan(8300)
    const left = Number((await readReports(service)).at(-1)?.currentPosition) / 1000

    if (isGone) await page.route('**/v4/discovery/shelves*', (route) => route.abort())
    await page.reload()
    await continueWatching(page).click()
    await expectPlaying(page, 'trailer')
    const { seconds } = await readClip(page)
    expect(seconds).toBeGreaterThan(left - 0.1)
    expect(seconds).toBeLessThan(left + 4)
  })
}

/** What the browser keeps of the viewer is who they are, as after a new installation. No page of the app runs then. */
async function forgetProgress(page: Page) {
  await page.goto('/test/mails')
  await page.evaluate(() => {
    for (const key of Object.keys(localStorage)) {
      if (!/^(secure|firebase):/.test(key)) localStorage.removeItem(key)
    }
  })
}

test('who closes the app in the middle of an episode loses nothing of it', async ({ page, service }) => {
  await watchHalfOfTrailer(page)
  // A crash would tell nothing more.
  await expect.poll(async () => (await readReports(service)).at(-1)?.currentPosition).toBeGreaterThan(8300)
  await page.goto('/')
  await continueWatching(page).click()
  await expectPlaying(page, 'trailer')
  expect((await readClip(page)).seconds).toBeGreaterThan(8.2)

  // The service knows it, too, and is asked until it tells.
  await forgetProgress(page)
  await page.route('**/v4/discovery/shelves*', () => {})
  await service.planAnswer({ route: 'v1.series.progress.all', status: 503, times: 2 })
  await page.goto(`/playlist?slug=${moonbound}`)
  await expectPlaying(page, 'trailer')
  await expect.poll(async () => (await readClip(page)).seconds).toBeGreaterThan(8.2)
})

test('nobody waits for a place that is told late; it is kept, and leads them on', async ({
  page,
  service,
}) => {
  await openHome(page, `/playlist?slug=${moonbound}&episodeNumber=3`)
  await expectPlaying(page, 'episode-03')
  await forgetProgress(page)
  const before = (await readReports(service)).length
  await page.route('**/v4/discovery/shelves*', () => {})
  const tellPlace = await holdBack(page, '**/series/progress/all*')
  await page.goto(`/playlist?slug=${moonbound}`)
  await expectPlaying(page, 'trailer')
  tellPlace()
  await expectPlaying(page, 'episode-03')
  await tapClip(page)
  await dismiss(page).click()
  await expect(tabs(page)).toBeVisible()
  const readNumbers = async () =>
    new Set((await readReports(service)).slice(before).map((report) => report.currentEpisodeNumber))
  await expect.poll(readNumbers).toEqual(new Set([3]))
})

test('an episode that was seen to its end leads to the gate after it, every time', async ({
  page,
  service,
}) => {
  await openHome(page, '/playlist?slug=the_wrong_groom_qnv&episodeNumber=3')
  await expectPlaying(page, 'episode-03')
  await skipToEnd(page)
  for (const _ of [1, 2, 3]) {
    await expect(page.getByRole('button', { name: /Unlock Now|Skip the Wait/ })).toBeVisible()
    await page.getByTestId('player-back').click()
    await continueWatching(page).click()
  }
  await expect(page.getByRole('button', { name: /Unlock Now|Skip the Wait/ })).toBeVisible()
  expect((await readReports(service)).at(-1)).toMatchObject({
    currentEpisodeNumber: 3,
    currentPosition: 12_000,
  })
})

test('what was watched while the line was away is told once it is back, and stays the place to go on', async ({
  page,
  service,
}) => {
  await openHome(page)
  await cover(page, 'Moonbound').click()
  await playButton(page).click()
  await expectPlaying(page, 'trailer')
  await expect.poll(async () => (await readReports(service)).length).toBeGreaterThan(0)

  await page.route('**/progress/**', (route) => route.abort())
  await skipToEnd(page)
  await expectPlaying(page, 'episode-01')
  await slowDown(page)
  await seek(page, 0.5)
  await expect.poll(async () => (await readClip(page)).seconds).toBeGreaterThan(5)
  await tapClip(page)
  await dismiss(page).click()
  await expect(tabs(page)).toBeVisible()

  await page.unroute('**/progress/**')
  await page.reload()
  const isTold = async () => (await readReports(service)).at(-1)
  await expect.poll(isTold).toMatchObject({ currentEpisodeNumber: 1 })
  expect((await isTold())?.currentPosition).toBeGreaterThan(5000)
  await continueWatching(page).click()
  await expectPlaying(page, 'episode-01')
  expect((await readClip(page)).seconds).toBeGreaterThan(4.9)
})

test('the end of a series is told once, and the series begins anew', async ({ page, service }) => {
  await changeEpisodes(page, (items) => items.slice(0, 2))
  await openHome(page, `/playlist?slug=${moonbound}&episodeNumber=1`)
  await expectPlaying(page, 'episode-01')
  await skipToEnd(page)
  await expect(page).not.toHaveURL(/playlist/)
  const readEnds = async () => (await readReports(service)).filter(({ isCompleted }) => isCompleted)
  await expect.poll(readEnds).toHaveLength(1)
  expect((await readReports(service)).at(-1)).toMatchObject({
    currentEpisodeNumber: 1,
    currentPosition: 0,
    isCompleted: true,
  })

  await page.goto('/')
  await expect(tabs(page)).toBeVisible()
  await expect(continueWatching(page)).toHaveCount(0)
  await cover(page, 'Moonbound').click()
  await expectPlaying(page, 'trailer')
})

test('a link starts its episode, and one to no series ends at home', async ({ page }) => {
  await openHome(page, `/playlist?slug=${moonbound}`)
  await expectPlaying(page, 'trailer')
  await page.goto(`/playlist?slug=${moonbound}&episodeNumber=2`)
  await expectPlaying(page, 'episode-02')
  expect((await readClip(page)).seconds).toBeLessThan(4)
  // It counts once.
  await skipToEnd(page)
  await expectPlaying(page, 'episode-03')
  await page.reload()
  await expectPlaying(page, 'episode-03')
  await tapClip(page)
  await dismiss(page).click()
  await expect(continueWatching(page)).toHaveAccessibleName('Moonbound')

  for (const query of ['slug=no_such_series', 'slug=ember_and_oath_qnv', 'seriesId=abc']) {
    await page.goto(`/playlist?${query}`)
    await expect(tabs(page)).toBeVisible()
    expect(new URL(page.url()).pathname, query).toBe('/')
    await expect(page.getByText('Series not found')).toHaveCount(query.startsWith('slug') ? 1 : 0)
  }
})

test('subtitles come and go with their cues, each episode has its own, and none are no harm', async ({
  page,
}) => {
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

test('the list of 60 episodes leads anywhere but past a locked one', async ({ page }) => {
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
  await page.getByRole('tab', { name: '25 - 49' }).click()
  await episode(30).click()
  await expectPlaying(page, 'episode-30')
  // The controls of the page that was left fade out.
  await expect(list).toHaveCount(0)
  await tapClip(page)

  await list.click()
  await episode(firstLocked + 1).click()
  await expect(page.getByText("Don't miss the previous episodes!")).toBeVisible()
  await episode(firstLocked).click()
  await expect(page.getByText(`${firstLocked} / 60`)).toBeVisible()
  await expect(page.getByRole('button', { name: /Skip the Wait/ })).toBeVisible()
})

test('home appears after a failed start, and without the flag service', async ({ page, service }) => {
  await page.route('**/api/frontend*', (route) => route.abort())
  await service.planAnswer({ route: 'v4.discovery.shelves', status: 500, times: 2 })
  await openHome(page)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Trending now' })).toBeVisible()
})

test('a stream that fails twice plays', async ({ page }) => {
  await page.route('**/trailer.mp4*', (route) => route.abort(), { times: 2 })
  await openHome(page, `/playlist?slug=${moonbound}`)
  await expectPlaying(page, 'trailer')
})

test('a stream that never comes is seldom asked for, and leaves the way back', async ({ page }) => {
  let requests = 0
  await page.route('**/trailer.mp4*', (route) => {
    requests += 1
    return route.abort()
  })
  await openHome(page, `/playlist?slug=${moonbound}`)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await page.waitForTimeout(3000)
  expect(requests).toBeLessThan(7)
  await dismiss(page).click()
  await expect(tabs(page)).toBeVisible()
})

test('the attribution service hears which viewers open a series', async ({ page, service }) => {
  await page.addInitScript(() => {
    window.testDevice = { attribution: {} }
  })
  await openHome(page, `/playlist?slug=${moonbound}`)
  const heard = async () => (await service.log()).events.filter(({ name }) => name === 'adjust-event-tracked')
  await expect.poll(heard).toHaveLength(1)
  expect(JSON.stringify(await heard())).toContain('view_content')
})
