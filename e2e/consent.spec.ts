import AxeBuilder from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import { expect, holdRequests, homeShelf, openHome, readUserId, test } from './helpers/app'
import { expectPlaying } from './helpers/clips'
import { expectStarted, openEpisode } from './helpers/episodes'
import type { LocalService } from './helpers/localService'

const banner = (page: Page) => page.getByRole('dialog', { name: 'Your Privacy Matters' })
const center = (page: Page) => page.getByRole('dialog', { name: 'Your Privacy Choices' })
const choice = (page: Page, name: string) => center(page).getByRole('checkbox', { name })

test.beforeEach(async ({ page, service }) => {
  await service.setFlags({ featureOneTrust: {} })
  await page.addInitScript(() => {
    window.testDevice = { attribution: { network: 'Organic' } }
  })
})

/** Returns the number of requests to the CRM, and whether the attribution service may track the viewer. */
async function readTracking(service: LocalService) {
  const { requests, events } = await service.log()
  return {
    crm: requests.filter(({ route }) => route?.includes('iterableWrapper')).length,
    mayMeasure: events.filter(({ name }) => name === 'adjust_tracking_toggled').at(-1)?.payload.enabled,
  }
}

test('opens the app and allows all tracking after "Accept All", and does not ask again', async ({
  page,
  service,
}) => {
  await openHome(page)
  await expect(banner(page)).toBeVisible()
  await page.waitForTimeout(1000)
  await expect(page.locator('#splash')).toBeVisible()
  expect(await readTracking(service)).toEqual({ crm: 0, mayMeasure: undefined })

  await banner(page).getByRole('button', { name: 'Accept All' }).click()
  await expect(page.locator('#splash')).toHaveCount(0)
  await expect(homeShelf(page)).toBeVisible()
  await openEpisode(page, 1)
  await expectStarted(service, 1)
  await expect.poll(() => readTracking(service)).toEqual({ crm: expect.any(Number), mayMeasure: true })
  await expect.poll(async () => (await readTracking(service)).crm).toBeGreaterThan(0)
  await expect(banner(page)).toBeHidden()
})

test('never tracks what "Customize" has left off, even while the consent service is down', async ({
  page,
  service,
}) => {
  await openHome(page)
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  await expect(choice(page, 'Strictly necessary')).toBeDisabled()
  await expect(choice(page, 'Functional')).not.toBeChecked()
  await choice(page, 'Social media').check()
  await center(page).getByRole('button', { name: 'Confirm My Choices' }).click()
  await expect(homeShelf(page)).toBeVisible()
  await expect.poll(() => readTracking(service)).toEqual({ crm: 0, mayMeasure: true })

  await openEpisode(page, 1)
  await expectStarted(service, 1)
  await service.planResponse({ route: '/api/consent', status: 503, times: 2 })
  await openEpisode(page, 2)
  await expectStarted(service, 2)
  expect(await readTracking(service)).toEqual({ crm: 0, mayMeasure: true })

  // The viewer can change the consent later, under "Legal".
  await page.goto('/more/legal')
  await page.getByRole('button', { name: 'Your Privacy Matters' }).click()
  await expect(choice(page, 'Functional')).not.toBeChecked()
  await choice(page, 'Functional').check()
  await choice(page, 'Social media').uncheck()
  // The Enter key confirms the choices, too.
  await choice(page, 'Social media').press('Enter')
  await expect.poll(async () => (await readTracking(service)).mayMeasure).toBe(false)
  await openEpisode(page, 3)
  await expectStarted(service, 3)
  await expect.poll(async () => (await readTracking(service)).crm).toBeGreaterThan(0)
})

test('asks even if the consent service responds late, and tracks nothing before', async ({
  page,
  service,
}) => {
  const releaseRequests = await holdRequests(page, '**/api/consent')
  await openHome(page)
  await expect(homeShelf(page)).toBeVisible()
  releaseRequests()
  await expect(banner(page)).toBeVisible()
  expect(await readTracking(service)).toEqual({ crm: 0, mayMeasure: undefined })
  await banner(page).getByRole('button', { name: 'Accept All' }).click()
  await expect.poll(() => readTracking(service)).toEqual({ crm: expect.any(Number), mayMeasure: true })
})

test('keeps a refusal after a login, even if the consent flag cannot be loaded', async ({
  page,
  service,
}) => {
  const account = { email: 'anna@example.com', password: 'correct horse' }
  await page.request.post('/identitytoolkit.googleapis.com/v1/accounts:signUp?key=local', { data: account })
  await openHome(page)
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  await center(page).getByRole('button', { name: 'Confirm My Choices' }).click()
  await expect(homeShelf(page)).toBeVisible()
  const userId = await readUserId(page)
  await page.goto('/sign-in')
  await page.getByRole('button', { name: 'Continue with Email' }).click()
  await page.getByPlaceholder('Email').fill(account.email)
  await page.getByPlaceholder('Password').fill(account.password)
  await page.getByRole('button', { name: 'Next', exact: true }).last().click()
  await expect(homeShelf(page)).toBeVisible()
  await expect.poll(() => readUserId(page)).not.toBe(userId)

  await service.planResponse({ route: 'v1.featureFlags.getFeatureFlags', status: 503 })
  const toggles = async () =>
    (await service.eventNames()).filter((name) => name === 'adjust_tracking_toggled').length
  const before = await toggles()
  await page.goto('/')
  await expect.poll(toggles).toBeGreaterThan(before)
  expect(await readTracking(service)).toEqual({ crm: 0, mayMeasure: false })
})

/** Paths that the app may request without consent. */
const allowedPaths = [
  /^\/(playlist|more\/legal)?$/,
  /^\/(_expo|assets|fonts|media)\//,
  /^\/api\/qnv\/v\d\/(discovery|feature-flags|for-you|profile|rewards|series)\b/,
  /^\/api\/qnv\/v\d\/user\/(?!geolocation|facebook-ids)/,
  /^\/api\/(1\/ahoy|consent|frontend)\b/,
  /^\/(identitytoolkit|securetoken)\.googleapis\.com\//,
]

test('follows a link after a refusal, and sends nothing to outside services', async ({ page, service }) => {
  test.slow()
  await page.addInitScript(() => {
    const launchLink = 'https://www.morvelatv.example/?slug=moonbound_qnv'
    window.testDevice = { attribution: { network: 'Organic' }, launchLink }
  })
  await openHome(page)
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  const requests = new Set<string>()
  page.on('request', (request) => requests.add(request.url().replace(service.url, '').replace(/\?.*/, '')))
  await center(page).getByRole('button', { name: 'Close' }).click()

  const count = async (name: RegExp) => (await service.eventNames()).filter((each) => name.test(each)).length
  const attributionEvents = /^adjust-(event-tracked|global_partner)/
  for (const start of [1, 2]) {
    if (start === 2) await page.goto('/')
    await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
    await expectPlaying(page, 'episode-01')
    await expect.poll(() => count(/^adjust-init-complete$/)).toBe(start)
  }
  expect([...requests].filter((path) => !allowedPaths.some((pattern) => pattern.test(path)))).toEqual([])
  expect(requests).toContain('/api/1/ahoy/events_batch')
  expect(await count(attributionEvents)).toBe(0)
  expect((await readTracking(service)).mayMeasure).toBe(false)

  await page.evaluate(() =>
    dispatchEvent(new CustomEvent('device-link', { detail: 'morvelatv://more/legal' })),
  )
  await page.getByRole('button', { name: 'Your Privacy Matters' }).click()
  await center(page).getByRole('button', { name: 'Allow All' }).click()
  await expect.poll(() => count(attributionEvents)).toBeGreaterThan(0)
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect.poll(async () => (await readTracking(service)).crm).toBeGreaterThan(0)
})

test('has no serious accessibility problem in its dialogs', async ({ page }) => {
  const readViolations = async () =>
    // Don't check the contrast: the banner's button has the phone's system colour, which would fail.
    (await new AxeBuilder({ page }).disableRules('color-contrast').analyze()).violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n')}`)
  await openHome(page)
  await expect(banner(page)).toBeVisible()
  await page.waitForTimeout(500)
  expect(await readViolations()).toEqual([])
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  await expect(center(page)).toBeVisible()
  await page.waitForTimeout(700)
  expect(await readViolations()).toEqual([])
})

test('shows in a contrast theme which choices are on', async ({ page }) => {
  await page.emulateMedia({ forcedColors: 'active' })
  await openHome(page)
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  const functional = choice(page, 'Functional')
  const off = await functional.screenshot()
  await functional.check()
  expect((await functional.screenshot()).equals(off)).toBe(false)
})

test('starts the series of a link only after the viewer has answered the consent banner', async ({
  page,
  service,
}) => {
  // Delay the consent flag, so that the series is loaded before the consent banner appears.
  await service.planResponse({ route: 'v1.featureFlags.getFeatureFlags', delayMs: 2500 })
  await page.addInitScript(() => {
    document.addEventListener('playing', () => (document.title = 'Playing'), true)
  })
  await openHome(page, '/playlist?slug=the_wrong_groom_qnv&episodeNumber=1')
  await page.waitForFunction(() =>
    [...document.querySelectorAll('video')].some(({ readyState }) => readyState > 2),
  )
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  await choice(page, 'Functional').check()
  await page.waitForTimeout(500)
  expect(await page.title()).not.toBe('Playing')
  await center(page).getByRole('button', { name: 'Close' }).click()
  await expectStarted(service, 1)
})
