import type { Page } from '@playwright/test'
import type { TestDevice } from '../src/platform/device/testDevice'
import { expect, openHome, test } from './app'
import { clipInView, expectPlaying } from './clips'

const tabs = (page: Page) => page.getByRole('tablist').first()
/** With its query. */
const addressOf = (page: Page) => page.url().replace(/^https?:\/\/[^/]+/, '')
const lookUps = 'v2.series.details'
const site = 'https://www.morvelatv.example'

const startFromLink = (page: Page, launchLink: string, linkFacts?: object) =>
  page.addInitScript(
    (device) => {
      window.testDevice = device
    },
    { launchLink, linkFacts } as TestDevice,
  )

/** One soon after the other, by the page's own clock: on a busy machine the test's would tear a burst apart. */
const openLinks = (page: Page, ...links: string[]) =>
  page.evaluate((all) => {
    for (const [index, detail] of all.entries())
      setTimeout(() => dispatchEvent(new CustomEvent('device-link', { detail })), 150 * index)
  }, links)

const opened = {
  '+clicked_branch_link': true,
  '+click_timestamp': 1_798_700_000,
  '~id': 'a',
  seriesId: 16,
  episodeNumber: 3,
}

for (const { name, link, facts } of [
  { name: "the app's own link", link: 'morvelatv://playlist?slug=moonbound_qnv&episodeNumber=3' },
  { name: 'a web link', link: `${site}/watch?slug=moonbound_qnv&episodeNumber=3` },
  { name: 'a link of the link service', link: 'https://morvelatv.app.links.example/abc', facts: opened },
  { name: 'the link service itself', link: 'morvelatv://open?link_click_id=1', facts: opened },
]) {
  test(`a first start from ${name} plays its episode`, async ({ page, service }) => {
    await startFromLink(page, link, facts)
    await page.goto('/')
    await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
    await expectPlaying(page, 'episode-03')
    await expect(page.getByText('Get Started')).toHaveCount(0)
    await expect.poll(() => service.requestsTo('v3.user.finalizeOnboarding')).toHaveLength(1)

    expect(addressOf(page)).toMatch(/^\/playlist/)
    await clipInView(page).click()
    await page.getByRole('button', { name: 'Back' }).click()
    await expect(tabs(page)).toBeVisible()
  })
}

test('a link from before the installation takes the place of the first run', async ({ page, service }) => {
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
  await expect(tabs(page)).toBeVisible()
})

test('of links in a burst only the last is followed', async ({ page, service }) => {
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  const before = (await service.requestsTo(lookUps)).length
  const slugs = ['the_wrong_groom_qnv', 'collateral_heart_qnv', 'moonbound_qnv']
  await openLinks(page, ...slugs.map((slug) => `${site}/?slug=${slug}`))
  await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
  await page.waitForTimeout(1000)
  const asked = (await service.requestsTo(lookUps)).slice(before)
  expect(asked.map(({ path }) => path)).toEqual([expect.stringContaining('slug=moonbound_qnv')])
})

test('links lead to screens, with their address and a way back, and not past a lock', async ({ page }) => {
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(String(error)))
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  await openLinks(page, 'morvelatv://more/notifications')
  await expect.poll(() => addressOf(page)).toBe('/more/notifications')
  await page.getByRole('switch', { name: 'Push Notifications' }).click()
  await expect.poll(() => addressOf(page)).toBe('/enable-notifications-guide')
  await page.goBack()
  await expect.poll(() => addressOf(page)).toBe('/more/notifications')
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect.poll(() => addressOf(page)).toBe('/more')
  await openLinks(page, `${site}/?path=more/legal`)
  await expect.poll(() => addressOf(page)).toBe('/more/legal')
  // The link service has nothing to tell.
  await page.evaluate(() => dispatchEvent(new CustomEvent('device-linkFacts', { detail: null })))
  await openLinks(page, 'morvelatv://dev-menu/developer')
  await expect.poll(() => addressOf(page)).toBe('/')
  await expect(tabs(page)).toBeVisible()
  expect(errors).toEqual([])
})

test('opens the pages of a wallet that was opened by its address', async ({ page }) => {
  await openHome(page, '/more/wallet')
  await page.getByText('Transaction History').click()
  await expect.poll(() => addressOf(page)).toBe('/more/transaction-history')
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect.poll(() => addressOf(page)).toBe('/more/wallet')
})

test("a stranger's page goes by its host, whatever title a link gives it", async ({ page }) => {
  await page.route('https://evil.example/', (route) =>
    route.fulfill({ contentType: 'text/html', body: 'Your password, please' }),
  )
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  for (const screen of ['web-view-with-header', 'web-view']) {
    await openLinks(page, `morvelatv://${screen}?url=https://evil.example/&title=Sign%20in`)
    await expect(page.frameLocator('iframe').getByText('Your password')).toBeVisible()
    await expect(page.getByRole('heading', { name: 'evil.example' })).toBeVisible()
    await expect(page.getByText('Sign in')).toHaveCount(0)
    await page.getByRole('button', { name: 'Dismiss' }).click()
    await expect(page.locator('iframe')).toHaveCount(0)
  }
})

test('links wait for the answer on consent, and the newest wins', async ({ page, service }) => {
  await service.setFlags({ featureOneTrust: {} })
  await startFromLink(page, `${site}/?slug=the_wrong_groom_qnv`)
  await openHome(page)
  const accept = page.getByRole('button', { name: 'Accept All' })
  await expect(accept).toBeVisible()
  await expect.poll(() => service.eventNames()).toContain('deeplink-queued-pending-consent')
  await openLinks(page, `${site}/?slug=moonbound_qnv&token=hush`)
  await page.waitForTimeout(1500)
  expect(addressOf(page)).toBe('/')

  await accept.click()
  await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
  const done = 'deeplink-series-navigate-to-playlist--success'
  await expect.poll(() => service.eventNames()).toContain(done)
  const { events } = await service.log()
  expect(events.filter(({ name }) => name === done)).toHaveLength(1)
  expect(JSON.stringify(events)).not.toContain('hush')
})
