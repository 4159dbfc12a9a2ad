import AxeBuilder from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import { expect, holdBack, openHome, readUserId, test } from './app'
import { expectPlaying } from './clips'
import { expectStarted, openEpisode } from './gate'
import type { LocalService } from './localService'

const banner = (page: Page) => page.getByRole('dialog', { name: 'Your Privacy Matters' })
const center = (page: Page) => page.getByRole('dialog', { name: 'Your Privacy Choices' })
const choice = (page: Page, name: string) => center(page).getByRole('checkbox', { name })
const home = (page: Page) => page.getByRole('heading', { name: 'Trending now' })

test.beforeEach(async ({ page, service }) => {
  await service.setFlags({ featureOneTrust: {} })
  await page.addInitScript(() => {
    window.testDevice = { attribution: { network: 'Organic' } }
  })
})

/** What the CRM heard, and what the attribution service was told last. */
async function readTracking(service: LocalService) {
  const { requests, events } = await service.log()
  return {
    crm: requests.filter(({ route }) => route?.includes('iterableWrapper')).length,
    mayMeasure: events.filter(({ name }) => name === 'adjust_tracking_toggled').at(-1)?.payload.enabled,
  }
}

test('"Accept All" opens the app and lets everybody track, and is asked once', async ({ page, service }) => {
  await openHome(page)
  await expect(banner(page)).toBeVisible()
  await page.waitForTimeout(1000)
  await expect(page.locator('#splash')).toBeVisible()
  expect(await readTracking(service)).toEqual({ crm: 0, mayMeasure: undefined })

  await banner(page).getByRole('button', { name: 'Accept All' }).click()
  await expect(page.locator('#splash')).toHaveCount(0)
  await expect(home(page)).toBeVisible()
  await openEpisode(page, 1)
  await expectStarted(service, 1)
  await expect.poll(() => readTracking(service)).toEqual({ crm: expect.any(Number), mayMeasure: true })
  await expect.poll(async () => (await readTracking(service)).crm).toBeGreaterThan(0)
  await expect(banner(page)).toBeHidden()
})

test('what "Customize" leaves out is never tracked, also while the consent service is down', async ({
  page,
  service,
}) => {
  await openHome(page)
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  await expect(choice(page, 'Strictly necessary')).toBeDisabled()
  await expect(choice(page, 'Functional')).not.toBeChecked()
  await choice(page, 'Social media').check()
  await center(page).getByRole('button', { name: 'Confirm My Choices' }).click()
  await expect(home(page)).toBeVisible()
  await expect.poll(() => readTracking(service)).toEqual({ crm: 0, mayMeasure: true })

  await openEpisode(page, 1)
  await expectStarted(service, 1)
  await service.planAnswer({ route: '/api/consent', status: 503, times: 2 })
  await openEpisode(page, 2)
  await expectStarted(service, 2)
  expect(await readTracking(service)).toEqual({ crm: 0, mayMeasure: true })

  // The choice can be changed even then.
  await page.goto('/more/legal')
  await page.getByRole('button', { name: 'Your Privacy Matters' }).click()
  await expect(choice(page, 'Functional')).not.toBeChecked()
  await choice(page, 'Functional').check()
  await choice(page, 'Social media').uncheck()
  await center(page).getByRole('button', { name: 'Confirm My Choices' }).click()
  await expect.poll(async () => (await readTracking(service)).mayMeasure).toBe(false)
  await openEpisode(page, 3)
  await expectStarted(service, 3)
  await expect.poll(async () => (await readTracking(service)).crm).toBeGreaterThan(0)
})

test('a consent service that answers late still asks, and nobody tracks meanwhile', async ({
  page,
  service,
}) => {
  const answer = await holdBack(page, '**/api/consent')
  await openHome(page)
  await expect(home(page)).toBeVisible()
  answer()
  await expect(banner(page)).toBeVisible()
  expect(await readTracking(service)).toEqual({ crm: 0, mayMeasure: undefined })
  await banner(page).getByRole('button', { name: 'Accept All' }).click()
  await expect.poll(() => readTracking(service)).toEqual({ crm: expect.any(Number), mayMeasure: true })
})

test('a refusal outlives a login, also where nobody can say whether to ask', async ({ page, service }) => {
  const account = { email: 'anna@example.com', password: 'correct horse' }
  await page.request.post('/identitytoolkit.googleapis.com/v1/accounts:signUp?key=local', { data: account })
  await openHome(page)
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  await center(page).getByRole('button', { name: 'Confirm My Choices' }).click()
  await expect(home(page)).toBeVisible()
  const userId = await readUserId(page)
  await page.goto('/sign-in')
  await page.getByRole('button', { name: 'Continue with Email' }).click()
  await page.getByPlaceholder('Email').fill(account.email)
  await page.getByPlaceholder('Password').fill(account.password)
  await page.getByRole('button', { name: 'Next', exact: true }).last().click()
  await expect(home(page)).toBeVisible()
  await expect.poll(() => readUserId(page)).not.toBe(userId)

  await service.planAnswer({ route: 'v1.featureFlags.getFeatureFlags', status: 503 })
  const toggles = async () =>
    (await service.eventNames()).filter((name) => name === 'adjust_tracking_toggled').length
  const before = await toggles()
  await page.goto('/')
  await expect.poll(toggles).toBeGreaterThan(before)
  expect(await readTracking(service)).toEqual({ crm: 0, mayMeasure: false })
})

/** The app's files, its service, flags, accounts and analytics, and the consent service. Nothing for anybody else. */
const own = [
  /^\/(playlist|more\/legal)?$/,
  /^\/(_expo|assets|fonts|media)\//,
  /^\/api\/qnv\/v\d\/(discovery|feature-flags|for-you|profile|rewards|series)\b/,
  /^\/api\/qnv\/v\d\/user\/(?!geolocation|facebook-ids)/,
  /^\/api\/(1\/ahoy|consent|frontend)\b/,
  /^\/(identitytoolkit|securetoken)\.googleapis\.com\//,
]

test('who refuses gets where they wanted to go, and from then on nobody but the app hears of them', async ({
  page,
  service,
}) => {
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
  const told = /^adjust-(event-tracked|global_partner)/
  for (const start of [1, 2]) {
    if (start === 2) await page.goto('/')
    await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
    await expectPlaying(page, 'episode-01')
    await expect.poll(() => count(/^adjust-init-complete$/)).toBe(start)
  }
  expect([...requests].filter((path) => !own.some((pattern) => pattern.test(path)))).toEqual([])
  expect(requests).toContain('/api/1/ahoy/events_batch')
  expect(await count(told)).toBe(0)
  expect((await readTracking(service)).mayMeasure).toBe(false)

  await page.evaluate(() =>
    dispatchEvent(new CustomEvent('device-link', { detail: 'morvelatv://more/legal' })),
  )
  await page.getByRole('button', { name: 'Your Privacy Matters' }).click()
  await center(page).getByRole('button', { name: 'Allow All' }).click()
  await expect.poll(() => count(told)).toBeGreaterThan(0)
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect.poll(async () => (await readTracking(service)).crm).toBeGreaterThan(0)
})

test('a screen reader finds its way through both', async ({ page }) => {
  const faults = async () =>
    // The banner's button has the colour that phones give their own.
    (await new AxeBuilder({ page }).disableRules('color-contrast').analyze()).violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n')}`)
  await openHome(page)
  await expect(banner(page)).toBeVisible()
  await page.waitForTimeout(500)
  expect(await faults()).toEqual([])
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  await expect(center(page)).toBeVisible()
  await page.waitForTimeout(700)
  expect(await faults()).toEqual([])
})

test('a series that a link has opened waits until the question is answered', async ({ page, service }) => {
  // Under the launch picture first.
  await service.planAnswer({ route: 'v1.featureFlags.getFeatureFlags', delayMs: 2500 })
  await page.addInitScript(() => {
    document.addEventListener('playing', () => (document.title = 'It plays'), true)
  })
  await openHome(page, '/playlist?slug=the_wrong_groom_qnv&episodeNumber=1')
  await page.waitForFunction(() =>
    [...document.querySelectorAll('video')].some(({ readyState }) => readyState > 2),
  )
  await banner(page).getByRole('button', { name: 'Customize' }).click()
  await choice(page, 'Functional').check()
  await page.waitForTimeout(500)
  expect(await page.title()).not.toBe('It plays')
  await center(page).getByRole('button', { name: 'Close' }).click()
  await expectStarted(service, 1)
})
