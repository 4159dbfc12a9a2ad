import type { Page } from '@playwright/test'
import { expect, leaveAndReturn, openHome, readUserId, test, watchMoves } from './app'

const tabs = (page: Page) => page.getByRole('tablist').filter({ hasText: 'More' })
const startEvents = [
  'app_root-layout_mounted',
  'init_services-started_generic',
  'init_services-finished_generic',
  'init_services-started_user_dependent',
  'init_services-finished_user_dependent',
  'app_load-success',
]

test('a first start leads to the intro and is counted once; the next one knows the viewer', async ({
  page,
  service,
}) => {
  await page.goto('/')
  await expect(page.getByText('Get Started')).toBeVisible()
  const namesOfStart = async () => (await service.eventNames()).filter((name) => startEvents.includes(name))
  await expect.poll(namesOfStart).toEqual(startEvents)

  const first = await service.log()
  const userId = await readUserId(page)
  expect(first.visits).toMatchObject([{ userId, locale: 'en' }])
  expect(first.requests.filter(({ route }) => route === 'v1.user.getUserFromDevice')).toHaveLength(1)
  expect(first.requests.filter(({ route }) => route === 'v4.discovery.shelves')).toHaveLength(1)

  await page.reload()
  await expect(page.getByText('Get Started')).toBeVisible()
  await expect.poll(async () => (await service.log()).visits.length).toBe(2)
  const { visits, requests } = await service.log()
  expect(await readUserId(page)).toBe(userId)
  expect(visits[1]?.visitorId).toBe(visits[0]?.visitorId)
  expect(visits[1]?.id).not.toBe(visits[0]?.id)
  expect(requests.filter(({ route }) => route === 'v1.user.getUserFromDevice')).toHaveLength(1)
})

test('somebody who has finished the first run lands on the tabs, whose shelves are asked for once', async ({
  page,
  service,
}) => {
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  await expect(page.getByText('Trending Now').first()).toBeVisible()
  await expect.poll(() => service.requestsTo('v4.discovery.shelves')).toHaveLength(1)
})

test('a reinstall brings the old account back', async ({ page, service }) => {
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  const userId = await readUserId(page)
  await expect.poll(() => service.requestsTo('v3.user.saveUserDevice')).not.toHaveLength(0)

  await page.evaluate(() => {
    const deviceId = localStorage.getItem('deviceId') ?? ''
    localStorage.clear()
    localStorage.setItem('deviceId', deviceId)
  })
  await page.reload()
  await expect(tabs(page)).toBeVisible()
  expect(await readUserId(page)).toBe(userId)
})

test('a sign-in that is out of reach at first is made as soon as it can be', async ({ page }) => {
  const signIn = '**/identitytoolkit.googleapis.com/**'
  await page.route(signIn, (route) => route.abort())
  await openHome(page)
  await page.waitForTimeout(2500)
  await page.unroute(signIn)
  await expect(tabs(page)).toBeVisible()
})

test('a missing font stops the start with a way to try again', async ({ page }) => {
  const fonts = '**/fonts/PlusJakartaSans-*'
  await page.route(fonts, (route) => route.abort())
  await openHome(page)
  await expect(page.getByText('App failed to load')).toBeVisible()
  await page.unroute(fonts)
  await page.getByText('Retry').click()
  await expect(tabs(page)).toBeVisible()
})

test('a script whose download breaks off is asked for again, and at last by the viewer', async ({ page }) => {
  let missing = 1
  await page.route('**/_expo/static/js/**', (route) => (missing-- > 0 ? route.abort() : route.continue()))
  await openHome(page)
  await expect(tabs(page)).toBeVisible()

  missing = 3
  await page.reload()
  await page.getByRole('button', { name: 'Retry' }).click()
  await expect(tabs(page)).toBeVisible()
})

test('what a start without a line has missed comes with the line', async ({ page, service }) => {
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  const missed = ['v4.discovery.shelves', 'v3.user.getClientDbUserMetadata', 'v3.user.validateDeviceTime']
  const countAnswers = async () =>
    (await Promise.all(missed.map((route) => service.requestsTo(route)))).map(({ length }) => length)
  await expect.poll(countAnswers).toEqual([1, 1, 1])

  await page.addInitScript(() => {
    for (const key of Object.keys(localStorage)) if (key.includes('REACT_QUERY')) localStorage.removeItem(key)
    Object.defineProperty(navigator, 'onLine', { value: false, configurable: true })
  })
  const api = '**/api/qnv/**'
  await page.route(api, (route) => route.abort())
  await page.reload()
  await expect(page.getByText('Something went wrong')).toBeVisible()
  // Then the others have given up as well.
  await page.waitForTimeout(2000)
  await page.unroute(api)
  await page.evaluate(() => {
    Object.defineProperty(navigator, 'onLine', { value: true })
    dispatchEvent(new Event('online'))
  })
  await expect.poll(countAnswers).toEqual([2, 2, 2])
})

for (const fault of [
  { name: 'fails', answer: { status: 500 } },
  { name: 'never answers', answer: { delayMs: 60_000 } },
]) {
  test(`the app shows although the consent flag's route ${fault.name}`, async ({ page, service }) => {
    await service.planAnswer({ route: 'v1.featureFlags.getFeatureFlags', ...fault.answer })
    await openHome(page)
    // Before the answer would come.
    await expect(page.locator('#splash')).toHaveCount(0, { timeout: 50_000 })
    await expect(tabs(page)).toBeVisible()
  })
}

test('each return to the app is one visit, and a refused time zone is told again', async ({
  page,
  service,
}) => {
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  await expect.poll(async () => (await service.log()).visits.length).toBe(1)
  await service.planAnswer({ route: 'v1.user.updateTimezoneOffset', status: 500 })

  for (const [index, told] of [1, 2, 2].entries()) {
    await leaveAndReturn(page)
    await expect.poll(async () => (await service.log()).visits.length).toBe(index + 2)
    await expect
      .poll(async () => (await service.requestsTo('v1.user.updateTimezoneOffset')).length)
      .toBe(told)
  }
})

test('leaving during the first run counts no visit', async ({ page, service }) => {
  await page.goto('/')
  await expect(page.getByText('Get Started')).toBeVisible()
  await leaveAndReturn(page)
  await expect.poll(() => service.eventNames()).toContain('app_state-change')
  await expect.poll(async () => (await service.log()).visits).toHaveLength(1)
  expect(await service.requestsTo('v1.user.updateTimezoneOffset')).toHaveLength(0)
})

test('events survive an analytics service that is down, and arrive once', async ({ page, service }) => {
  await service.planAnswer({ route: '/api/1/ahoy/events_batch', status: 503, times: 4 })
  await openHome(page)
  await tabs(page).getByText('Search').click()
  await tabs(page).getByText('More').click()
  await page.waitForTimeout(1000)
  await page.reload()

  const tabClicks = async () => (await service.log()).events.filter(({ name }) => name === 'tab-clicked')
  await expect
    .poll(async () => (await tabClicks()).map(({ payload }) => payload.screen))
    .toEqual(['search', 'more'])
  const ids = (await service.log()).events.map(({ id }) => id)
  expect(new Set(ids).size).toBe(ids.length)
})

test('nothing moves when the app starts again: what the flag service changes shows at the next start', async ({
  page,
  service,
}) => {
  test.slow()
  const readMoved = await watchMoves(page)
  const forYou = tabs(page).getByText('For You')
  const flags = '**/api/frontend?*'
  await openHome(page)
  await expect(forYou).toBeVisible()

  let isOn = true
  for (const path of ['/', '/for-you', '/search', '/rewards', '/more']) {
    await service.setFlags({
      testForYouPage: isOn ? null : { variant: 'with_for_you' },
      testEmailVerificationV3: isOn
        ? null
        : { variant: 'with_email_verification', payload: { withEmailVerification: true } },
    })
    const answer = page.waitForResponse(flags)
    await page.goto(path)
    await (await answer).finished()
    await expect(tabs(page)).toBeVisible()
    expect(await readMoved(), path).toEqual([])
    await expect(forYou).toHaveCount(isOn ? 1 : 0)
    isOn = !isOn
  }

  await service.setFlags({ testForYouPage: null })
  await page.goto('/')
  await expect(forYou).toHaveCount(isOn ? 1 : 0)
})

const screens = [
  ...['/search', '/rewards', '/more', '/more/language', '/more/legal', '/more/notifications', '/more/wallet'],
  ...[
    '/more/transaction-history',
    '/more/bonus-history',
    '/more/episodes-unlocked',
    '/more/series-auto-unlock',
  ],
  ...['/user-call', '/morvela-reader?seriesId=42', '/sign-in', '/verify-email', '/account-verified'],
  ...['/enable-notifications-guide', '/shelves'],
]
test('every path opens its screen, and others end on the tabs', async ({ page }) => {
  test.slow()
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  for (const path of screens) {
    await page.goto(path)
    await expect(page.locator('#splash')).toHaveCount(0)
    expect(page.url().endsWith(path), path).toBe(true)
  }
  // A page of the web needs an address, a gift its name.
  const nameless = ['/web-view', '/web-view-with-header', '/claim-reward']
  for (const path of ['/no-such-path', '/dev-menu/developer', ...nameless]) {
    await page.goto(path)
    await expect(tabs(page)).toBeVisible()
    expect(new URL(page.url()).pathname, path).toBe('/')
  }
})

test('the second flavour has no rewards', async ({ page }) => {
  // The flavour is a setting of the build, which stands in the script.
  await page.route('**/*.js', async (route) => {
    const answer = await route.fetch()
    const body = (await answer.text()).replace(/(appName\\":\\")morvelatv/, '$1dusklyre')
    await route.fulfill({ response: answer, body })
  })
  await openHome(page)
  await expect(tabs(page).getByText('More')).toBeVisible()
  await expect(tabs(page).getByText('Rewards')).toHaveCount(0)
})
