import type { Page } from '@playwright/test'
import { expect, homeShelf, openHome, readUserId, test } from './helpers/app'

const malformedBodies = ['<!DOCTYPE html><title>Welcome to our hotel</title>', '', 'null', '{}', '[[5]]']

/** Routes that the app requests whenever it starts for a returning viewer. */
const routesAtStart = [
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
/** Not in `routesAtStart`, because the app only requests flags when it has identified the viewer. */
const flagRoute = '/api/frontend'

const respondWith = (page: Page, path: string, body = '') =>
  page.route(
    (url) => url.pathname.endsWith(path),
    (route) => route.fulfill({ body, contentType: 'application/json' }),
  )

const waitForResponse = (page: Page, path: string) =>
  page.waitForResponse((response) => response.url().includes(path))

test('starts in spite of malformed responses, and keeps the viewer', async ({ page }) => {
  test.slow()
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(String(error)))
  await openHome(page)
  await expect(homeShelf(page)).toBeVisible()
  const userId = await readUserId(page)

  // At each launch, every route returns its next malformed body, so that each route is tested with all bodies.
  for (const start of malformedBodies.keys()) {
    for (const [index, path] of [...routesAtStart, flagRoute].entries())
      await respondWith(page, path, malformedBodies[(start + index) % malformedBodies.length])
    const responses = routesAtStart.map((path) => waitForResponse(page, path))
    await page.reload()
    await Promise.all(responses)
    await expect(homeShelf(page)).toBeVisible()

    await page.unrouteAll()
    await page.reload()
    await expect(homeShelf(page)).toBeVisible()
    expect(await readUserId(page)).toBe(userId)
    expect(errors).toEqual([])
  }
})

for (const { path, removedKeys } of [
  { path: '/accounts:lookup', removedKeys: [] },
  { path: '/v1/user/get-token', removedKeys: ['firebase:'] },
  { path: '/v1/user/get-user-from-device', removedKeys: ['firebase:', 'secure:userId', 'default:viewerId'] },
]) {
  test(`keeps the viewer if ${path} returns malformed responses`, async ({ page }) => {
    test.slow()
    await openHome(page)
    await expect(homeShelf(page)).toBeVisible()
    const userId = await readUserId(page)
    for (const body of malformedBodies) {
      // Remove the values on a page without the app, because the app would store them again.
      await page.goto('/favicon.ico')
      await page.evaluate((names) => {
        const isRemoved = (key: string) => names.some((name) => key.startsWith(name))
        for (const key of Object.keys(localStorage).filter(isRemoved)) localStorage.removeItem(key)
      }, removedKeys)
      await respondWith(page, path, body)
      const response = waitForResponse(page, path)
      await page.goto('/')
      await response
      await page.waitForTimeout(500)

      await page.unrouteAll()
      await page.reload()
      await expect(homeShelf(page)).toBeVisible()
      await expect.poll(() => readUserId(page), body).toBe(userId)
    }
  })
}

/** Each entry has the start of a storage key, the path of a value in the stored record, and an invalid value. */
const invalidValues: [string, string, unknown][] = [
  ['persistedLocalData/language', '', 'xx'],
  ['persistedLocalData/adData', '', null],
  ['persistedLocalData/rateUsModalInfo', '', null],
  ['persistedLocalData/visitorInfo', '', []],
  ['seriesProgress/7', '', null],
  ['devMenu/abTestOverrides', '', { testPromoCover: 'any', testForYouPage: null }],
  ['root', '', { onboarding: null }],
  ['oneTrust', 'oneTrust.preferences', null],
  ['repo', '0.variant', undefined],
  ['repo', '', {}],
  ['REACT_QUERY_OFFLINE_CACHE:["shelves"', 'state.data', null],
  ['REACT_QUERY_OFFLINE_CACHE:["shelves"', 'state', null],
  ['REACT_QUERY_OFFLINE_CACHE:["shelves"', '', 'any'],
]

test('starts although a stored record contains an invalid value', async ({ page }) => {
  test.slow()
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(String(error)))
  // Change the record while the page reloads, because the app would overwrite an earlier change when it closes.
  await page.addInitScript(() => {
    const change = sessionStorage.getItem('change')
    if (!change) return
    sessionStorage.removeItem('change')
    const { name, path, value } = JSON.parse(change)
    const key = Object.keys(localStorage).find((one) => one.startsWith(name)) ?? name
    const record = { all: JSON.parse(localStorage.getItem(key)?.slice('string:'.length) ?? 'null') }
    const names = ['all', ...path.split('.').filter(Boolean)]
    const last = names.pop()
    names.reduce((part, name) => part[name], record as never)[last as never] = value as never
    localStorage.setItem(key, `string:${JSON.stringify(record.all)}`)
  })
  await openHome(page)
  await expect(homeShelf(page)).toBeVisible()
  const userId = await readUserId(page)

  for (const [record, path, value] of invalidValues) {
    await page.evaluate((change) => sessionStorage.setItem('change', JSON.stringify(change)), {
      name: `default:${record}`,
      path,
      value,
    })
    await page.reload()
    await expect(homeShelf(page), `${record} ${path}`).toBeVisible()
    expect(await page.evaluate(() => sessionStorage.getItem('change'))).toBeNull()
    expect(await readUserId(page)).toBe(userId)
    expect(errors, `${record} ${path}`).toEqual([])
  }
})
