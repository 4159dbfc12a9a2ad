import {
  expect,
  homeShelf,
  leaveAndReturn,
  openHome,
  readUserId,
  recordLayoutShifts,
  reinstall,
  tabBar,
  test,
} from './helpers/app'

const startEvents = [
  'app_root-layout_mounted',
  'init_services-started_generic',
  'init_services-finished_generic',
  'init_services-started_user_dependent',
  'init_services-finished_user_dependent',
  'app_load-success',
]

test('opens the intro for a new viewer, and recognises them at the next start', async ({ page, service }) => {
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

test('opens the home screen after onboarding, and requests its shelves once', async ({ page, service }) => {
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  await expect(homeShelf(page)).toBeVisible()
  await expect.poll(() => service.requestsTo('v4.discovery.shelves')).toHaveLength(1)
})

test('signs in as soon as the sign-in provider can be reached', async ({ page }) => {
  const signIn = '**/identitytoolkit.googleapis.com/**'
  await page.route(signIn, (route) => route.abort())
  await openHome(page)
  await page.waitForTimeout(2500)
  await page.unroute(signIn)
  await expect(tabBar(page)).toBeVisible()
})

test('offers to try again if a text font cannot be loaded', async ({ page }) => {
  const fonts = '**/fonts/PlusJakartaSans-*'
  await page.route(fonts, (route) => route.abort())
  await openHome(page)
  await expect(page.getByText('App failed to load')).toBeVisible()
  await page.unroute(fonts)
  await page.getByText('Retry').click()
  await expect(tabBar(page)).toBeVisible()
})

test('loads a script again if its download fails, and offers to try again if that fails, too', async ({
  page,
}) => {
  let failures = 1
  await page.route('**/_expo/static/js/**', (route) => (failures-- > 0 ? route.abort() : route.continue()))
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()

  failures = 3
  await page.reload()
  await page.getByRole('button', { name: 'Retry' }).click()
  await expect(tabBar(page)).toBeVisible()
})

test('loads missing data when the connection returns after an offline start', async ({ page, service }) => {
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  const routes = ['v4.discovery.shelves', 'v3.user.getClientDbUserMetadata', 'v3.user.validateDeviceTime']
  const countRequests = async () =>
    (await Promise.all(routes.map((route) => service.requestsTo(route)))).map(({ length }) => length)
  await expect.poll(countRequests).toEqual([1, 1, 1])

  await page.addInitScript(() => {
    for (const key of Object.keys(localStorage)) if (key.includes('REACT_QUERY')) localStorage.removeItem(key)
    Object.defineProperty(navigator, 'onLine', { value: false, configurable: true })
  })
  const api = '**/api/qnv/**'
  await page.route(api, (route) => route.abort())
  await page.reload()
  await expect(page.getByText('Something went wrong')).toBeVisible()
  // Wait until all requests have failed.
  await page.waitForTimeout(2000)
  await page.unroute(api)
  await page.evaluate(() => {
    Object.defineProperty(navigator, 'onLine', { value: true })
    dispatchEvent(new Event('online'))
  })
  await expect.poll(countRequests).toEqual([2, 2, 2])
})

for (const fault of [
  { name: 'fails', response: { status: 500 } },
  { name: 'does not respond', response: { delayMs: 60_000 } },
]) {
  test(`opens although the route of the consent flag ${fault.name}`, async ({ page, service }) => {
    await service.planResponse({ route: 'v1.featureFlags.getFeatureFlags', ...fault.response })
    await openHome(page)
    // This timeout is shorter than the delay above, so the app can't just wait for the response.
    await expect(page.locator('#splash')).toHaveCount(0, { timeout: 50_000 })
    await expect(tabBar(page)).toBeVisible()
  })
}

test('reports a visit at each return to the app, and the time zone until the service accepts it', async ({
  page,
  service,
}) => {
  await service.planResponse({ route: 'v1.user.updateTimezoneOffset', status: 500, times: 2 })
  const timezones = () => service.requestsTo('v1.user.updateTimezoneOffset')
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  await expect.poll(async () => (await service.log()).visits.length).toBe(1)
  await expect.poll(async () => (await timezones()).map(({ status }) => status)).toEqual([500, 500, 200])

  for (const visits of [2, 3]) {
    await leaveAndReturn(page)
    await expect.poll(async () => (await service.log()).visits.length).toBe(visits)
  }
  expect(await timezones()).toHaveLength(3)
})

test('reports the time zone at a launch if it has changed, and after a reinstallation', async ({
  page,
  service,
}) => {
  const readOffsets = async () =>
    (await service.requestsTo('v1.user.updateTimezoneOffset')).map(({ userId, body }) => [
      userId,
      body?.timezoneOffset,
    ])
  const launch = async () => {
    await page.goto('/')
    await expect(homeShelf(page)).toBeVisible()
  }
  const travelTo = (offset: number) =>
    page.addInitScript((minutes) => {
      Date.prototype.getTimezoneOffset = () => minutes
    }, offset)

  await travelTo(-60)
  await openHome(page)
  await expect.poll(readOffsets).toHaveLength(1)
  const userId = await readUserId(page)
  await launch()
  await travelTo(300)
  await launch()
  const afterJourney = [
    [userId, -60],
    [userId, 300],
  ]
  await expect.poll(readOffsets).toEqual(afterJourney)

  await reinstall(page)
  await launch()
  await expect.poll(readOffsets).toEqual([...afterJourney, [userId, 300]])
})

test('reports no visit for a return during onboarding', async ({ page, service }) => {
  await page.goto('/')
  await expect(page.getByText('Get Started')).toBeVisible()
  await leaveAndReturn(page)
  await expect.poll(() => service.eventNames()).toContain('app_state-change')
  await expect.poll(async () => (await service.log()).visits).toHaveLength(1)
})

test('delivers events once after the analytics service was down', async ({ page, service }) => {
  await service.planResponse({ route: '/api/1/ahoy/events_batch', status: 503, times: 4 })
  await openHome(page)
  await tabBar(page).getByText('Search').click()
  await tabBar(page).getByText('More').click()
  await page.waitForTimeout(1000)
  await page.reload()

  const tabClicks = async () => (await service.log()).events.filter(({ name }) => name === 'tab-clicked')
  await expect
    .poll(async () => (await tabClicks()).map(({ payload }) => payload.screen))
    .toEqual(['search', 'more'])
  const ids = (await service.log()).events.map(({ id }) => id)
  expect(new Set(ids).size).toBe(ids.length)
})

test('applies changed flags at the next start, so that the layout never shifts', async ({
  page,
  service,
}) => {
  test.slow()
  const readLayoutShifts = await recordLayoutShifts(page)
  const forYou = tabBar(page).getByText('For You')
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
    const response = page.waitForResponse(flags)
    await page.goto(path)
    await (await response).finished()
    await expect(tabBar(page)).toBeVisible()
    expect(await readLayoutShifts(), path).toEqual([])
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
test('opens the screen of each path, and the home screen for unknown ones', async ({ page }) => {
  test.slow()
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  for (const path of screens) {
    await page.goto(path)
    await expect(page.locator('#splash')).toHaveCount(0)
    expect(page.url().endsWith(path), path).toBe(true)
  }
  // These screens need a parameter that is missing here.
  const incomplete = ['/web-view', '/web-view-with-header', '/claim-reward']
  for (const path of ['/no-such-path', '/dev-menu/developer', ...incomplete]) {
    await page.goto(path)
    await expect(tabBar(page)).toBeVisible()
    expect(new URL(page.url()).pathname, path).toBe('/')
  }
})

test('has no "Rewards" tab in the second flavour of the app', async ({ page }) => {
  // The flavour is a build setting, so change it in the built script.
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch()
    const body = (await response.text()).replace(/(appName\\":\\")morvelatv/, '$1dusklyre')
    await route.fulfill({ response, body })
  })
  await openHome(page)
  await expect(tabBar(page).getByText('More')).toBeVisible()
  await expect(tabBar(page).getByText('Rewards')).toHaveCount(0)
})
