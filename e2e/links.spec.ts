import type { Page } from '@playwright/test'
import type { TestDevice } from '../src/platform/device/testDevice'
import { expect, openHome, tabBar, test } from './helpers/app'
import { clipInView, expectPlaying } from './helpers/clips'

/** Returns the path and the query of the page's URL. */
const readPath = (page: Page) => page.url().replace(/^https?:\/\/[^/]+/, '')
const seriesRoute = 'v2.series.details'
const site = 'https://www.morvelatv.example'

const startFromLink = (page: Page, launchLink: string, linkData?: object) =>
  page.addInitScript(
    (device) => {
      window.testDevice = device
    },
    { launchLink, linkData } as TestDevice,
  )

/** Opens links 150 ms apart. Timers in the page keep that interval even on a busy machine. */
const openLinks = (page: Page, ...links: string[]) =>
  page.evaluate((all) => {
    for (const [index, detail] of all.entries())
      setTimeout(() => dispatchEvent(new CustomEvent('device-link', { detail })), 150 * index)
  }, links)

const linkServiceFacts = {
  '+clicked_branch_link': true,
  '+click_timestamp': 1_798_700_000,
  '~id': 'a',
  seriesId: 16,
  episodeNumber: 3,
}

for (const { name, link, facts } of [
  { name: "the app's own link", link: 'morvelatv://playlist?slug=moonbound_qnv&episodeNumber=3' },
  { name: 'a web link', link: `${site}/watch?slug=moonbound_qnv&episodeNumber=3` },
  {
    name: 'a link of the link service',
    link: 'https://morvelatv.app.links.example/abc',
    facts: linkServiceFacts,
  },
  { name: 'the link service itself', link: 'morvelatv://open?link_click_id=1', facts: linkServiceFacts },
]) {
  test(`plays the episode of ${name} at the first start`, async ({ page, service }) => {
    await startFromLink(page, link, facts)
    await page.goto('/')
    await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
    await expectPlaying(page, 'episode-03')
    await expect(page.getByText('Get Started')).toHaveCount(0)
    await expect.poll(() => service.requestsTo('v3.user.finalizeOnboarding')).toHaveLength(1)

    expect(readPath(page)).toMatch(/^\/playlist/)
    await clipInView(page).click()
    await page.getByRole('button', { name: 'Back' }).click()
    await expect(tabBar(page)).toBeVisible()
  })
}

test('opens a link from before the installation in place of onboarding', async ({ page, service }) => {
  await page.addInitScript(() => {
    window.testDevice = { attribution: {} }
  })
  await page.goto('/')
  await expect(page.getByText('Get Started')).toBeVisible()
  await expect.poll(() => service.eventNames()).toContain('adjust-init-complete')
  await page.evaluate(() =>
    dispatchEvent(new CustomEvent('device-deferredLink', { detail: 'morvelatv://playlist?seriesId=9' })),
  )
  await page.waitForURL(/\/playlist\?.*seriesId=9/)
  await expect.poll(() => service.requestsTo('v3.user.finalizeOnboarding')).toHaveLength(1)
  await page.goBack()
  await expect(tabBar(page)).toBeVisible()
})

test('follows only the last of several links that arrive together', async ({ page, service }) => {
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  const before = (await service.requestsTo(seriesRoute)).length
  const slugs = ['the_wrong_groom_qnv', 'collateral_heart_qnv', 'moonbound_qnv']
  await openLinks(page, ...slugs.map((slug) => `${site}/?slug=${slug}`))
  await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
  await page.waitForTimeout(1000)
  const requests = (await service.requestsTo(seriesRoute)).slice(before)
  expect(requests.map(({ path }) => path)).toEqual([expect.stringContaining('slug=moonbound_qnv')])
})

test('opens the screens of links with back navigation, but not the locked developer menu', async ({
  page,
}) => {
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(String(error)))
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  await openLinks(page, 'morvelatv://more/notifications')
  await expect.poll(() => readPath(page)).toBe('/more/notifications')
  await page.getByRole('switch', { name: 'Push Notifications' }).click()
  await expect.poll(() => readPath(page)).toBe('/enable-notifications-guide')
  await page.goBack()
  await expect.poll(() => readPath(page)).toBe('/more/notifications')
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect.poll(() => readPath(page)).toBe('/more')
  await openLinks(page, `${site}/?path=more/legal`)
  await expect.poll(() => readPath(page)).toBe('/more/legal')
  // Simulate an empty response from the link service.
  await page.evaluate(() => dispatchEvent(new CustomEvent('device-linkData', { detail: null })))
  await openLinks(page, 'morvelatv://dev-menu/developer')
  await expect.poll(() => readPath(page)).toBe('/')
  await expect(tabBar(page)).toBeVisible()
  expect(errors).toEqual([])
})

test('opens the pages of the wallet, if its own URL has opened the app', async ({ page }) => {
  await openHome(page, '/more/wallet')
  await page.getByText('Transaction History').click()
  await expect.poll(() => readPath(page)).toBe('/more/transaction-history')
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect.poll(() => readPath(page)).toBe('/more/wallet')
})

test('titles an external web page with its host, whatever title the link sets', async ({ page }) => {
  await page.route('https://evil.example/', (route) =>
    route.fulfill({ contentType: 'text/html', body: 'Your password, please' }),
  )
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  for (const screen of ['web-view-with-header', 'web-view']) {
    await openLinks(page, `morvelatv://${screen}?url=https://evil.example/&title=Sign%20in`)
    await expect(page.frameLocator('iframe').getByText('Your password')).toBeVisible()
    await expect(page.getByRole('heading', { name: 'evil.example' })).toBeVisible()
    await expect(page.getByText('Sign in')).toHaveCount(0)
    await page.getByRole('button', { name: 'Dismiss' }).click()
    await expect(page.locator('iframe')).toHaveCount(0)
  }
})

test('follows the newest link after the viewer has decided on consent', async ({ page, service }) => {
  await service.setFlags({ featureOneTrust: {} })
  await startFromLink(page, `${site}/?slug=the_wrong_groom_qnv`)
  await openHome(page)
  const accept = page.getByRole('button', { name: 'Accept All' })
  await expect(accept).toBeVisible()
  await expect.poll(() => service.eventNames()).toContain('deeplink-queued-pending-consent')
  await openLinks(page, `${site}/?slug=moonbound_qnv&token=hush`)
  await page.waitForTimeout(1500)
  expect(readPath(page)).toBe('/')

  await accept.click()
  await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
  const done = 'deeplink-series-navigate-to-playlist--success'
  await expect.poll(() => service.eventNames()).toContain(done)
  const { events } = await service.log()
  expect(events.filter(({ name }) => name === done)).toHaveLength(1)
  expect(JSON.stringify(events)).not.toContain('hush')
})
