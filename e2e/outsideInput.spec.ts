import type { Page } from '@playwright/test'
import { expect, openHome, readUserId, test } from './app'

const rubbish = ['<!DOCTYPE html><title>Welcome to our hotel</title>', '', 'null', '{}', '[[5]]']

/** Whatever the start of a viewer who comes back asks for. */
const asked = [
  '/v1/feature-flags/',
  '/v3/user/save-device-device',
  '/v3/user/save-metadata',
  '/v4/discovery/shelves',
  '/v2/profile/wallet',
  '/v1/rewards',
  '/v3/user/client-db-metadata',
  '/v3/user/validate-device-time',
  '/api/1/ahoy/visits',
  '/api/1/ahoy/events_batch',
]
/** Asked for when enough is known of the viewer, which rubbish may prevent. */
const flags = '/api/frontend'

const shelf = (page: Page) => page.getByRole('heading', { name: 'Trending now' })

const answer = (page: Page, path: string, body = '') =>
  page.route(
    (url) => url.pathname.endsWith(path),
    (route) => route.fulfill({ body, contentType: 'application/json' }),
  )

const waitForAnswer = (page: Page, path: string) =>
  page.waitForResponse((response) => response.url().includes(path))

test('rubbish in place of any answer costs that call, and the next start finds the same viewer', async ({
  page,
}) => {
  test.slow()
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(String(error)))
  await openHome(page)
  await expect(shelf(page)).toBeVisible()
  const userId = await readUserId(page)

  // In five starts each route gives each kind of rubbish once.
  for (const start of rubbish.keys()) {
    for (const [index, path] of [...asked, flags].entries())
      await answer(page, path, rubbish[(start + index) % rubbish.length])
    const areAsked = asked.map((path) => waitForAnswer(page, path))
    await page.reload()
    await Promise.all(areAsked)
    await expect(shelf(page)).toBeVisible()

    await page.unrouteAll()
    await page.reload()
    await expect(shelf(page)).toBeVisible()
    expect(await readUserId(page)).toBe(userId)
    expect(errors).toEqual([])
  }
})

for (const { path, forgotten } of [
  { path: '/accounts:lookup', forgotten: [] },
  { path: '/v1/user/get-token', forgotten: ['firebase:'] },
  { path: '/v1/user/get-user-from-device', forgotten: ['firebase:', 'secure:userId', 'default:viewerId'] },
]) {
  test(`rubbish from ${path} makes nobody another viewer`, async ({ page }) => {
    test.slow()
    await openHome(page)
    await expect(shelf(page)).toBeVisible()
    const userId = await readUserId(page)
    for (const body of rubbish) {
      // Without the app, which would write again what it still knows.
      await page.goto('/favicon.ico')
      await page.evaluate((names) => {
        const isForgotten = (key: string) => names.some((name) => key.startsWith(name))
        for (const key of Object.keys(localStorage).filter(isForgotten)) localStorage.removeItem(key)
      }, forgotten)
      await answer(page, path, body)
      const isAsked = waitForAnswer(page, path)
      await page.goto('/')
      await isAsked
      await page.waitForTimeout(500)

      await page.unrouteAll()
      await page.reload()
      await expect(shelf(page)).toBeVisible()
      await expect.poll(() => readUserId(page), body).toBe(userId)
    }
  })
}

/** How a stored record's name begins, the path of one of its values, and what stands there now. */
const broken: [string, string, unknown][] = [
  ['root', 'persistedLocalData.language', 'xx'],
  ['root', 'persistedLocalData.adData', null],
  ['root', 'persistedLocalData.rateUsModalInfo', null],
  ['root', 'persistedLocalData.visitorInfo', []],
  ['root', 'seriesProgress.7', null],
  ['root', 'devMenu.abTestOverrides', { testPromoCover: 'any', testForYouPage: null }],
  ['root', 'onboarding', null],
  ['oneTrust', 'oneTrust.preferences', null],
  ['repo', '0.variant', undefined],
  ['repo', '', {}],
  ['REACT_QUERY_OFFLINE_CACHE:["shelves"', 'state.data', null],
  ['REACT_QUERY_OFFLINE_CACHE:["shelves"', 'state', null],
  ['REACT_QUERY_OFFLINE_CACHE:["shelves"', '', 'any'],
]

test('a broken value in a stored record costs that value', async ({ page }) => {
  test.slow()
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(String(error)))
  // Before the app reads them: it writes its records once more when it is left.
  await page.addInitScript(() => {
    const change = sessionStorage.getItem('change')
    if (!change) return
    sessionStorage.removeItem('change')
    const { name, path, value } = JSON.parse(change)
    const key = Object.keys(localStorage).find((one) => one.startsWith(name)) ?? name
    const record = { all: JSON.parse(localStorage.getItem(key)?.slice('string:'.length) ?? '') }
    const names = ['all', ...path.split('.').filter(Boolean)]
    const last = names.pop()
    names.reduce((part, name) => part[name], record as never)[last as never] = value as never
    localStorage.setItem(key, `string:${JSON.stringify(record.all)}`)
  })
  await openHome(page)
  await expect(shelf(page)).toBeVisible()
  const userId = await readUserId(page)

  for (const [record, path, value] of broken) {
    await page.evaluate((change) => sessionStorage.setItem('change', JSON.stringify(change)), {
      name: `default:${record}`,
      path,
      value,
    })
    await page.reload()
    await expect(shelf(page), `${record} ${path}`).toBeVisible()
    expect(await page.evaluate(() => sessionStorage.getItem('change'))).toBeNull()
    expect(await readUserId(page)).toBe(userId)
    expect(errors, `${record} ${path}`).toEqual([])
  }
})
