import type { Page, Route } from '@playwright/test'
import { expect, homeShelf, openHome, playButton, readUserId, reinstall, test } from './helpers/app'
import type { LocalService } from './helpers/localService'

const provider = '**/identitytoolkit.googleapis.com/**'
const lookUpByDevice = '**/v1/user/get-user-from-device*'
const tokenRoute = '**/v1/user/get-token*'

const disconnect = (route: Route) => route.abort()
const fail = (route: Route) => route.fulfill({ status: 500, body: 'Internal error' })
const showLoginPage = (route: Route) =>
  route.fulfill({ contentType: 'text/html', body: '<h1>Room number?</h1>' })
const neverRespond = () => {}

/** Opens the app for a new viewer and waits until the service has stored their device. */
async function createViewer(page: Page, service: LocalService) {
  await openHome(page)
  await expect(homeShelf(page)).toBeVisible()
  await expect.poll(() => service.requestsTo('v3.user.saveUserDevice')).not.toHaveLength(0)
  return readUserId(page)
}

const recordNewAccounts = (page: Page) => {
  const created: string[] = []
  page.on('response', (response) => {
    if (response.url().includes('accounts:signUp') && response.ok()) created.push(response.url())
  })
  return created
}

test('finds the viewer again after a reinstallation', async ({ page, service }) => {
  const userId = await createViewer(page, service)
  await reinstall(page)
  await page.reload()
  await expect(homeShelf(page)).toBeVisible()
  expect(await readUserId(page)).toBe(userId)
})

for (const { fault, url, respond } of [
  { fault: 'the device is offline', url: /\/api\/|googleapis/, respond: disconnect },
  { fault: 'the look-up by device fails', url: lookUpByDevice, respond: fail },
  { fault: "a network's login page replaces the look-up", url: lookUpByDevice, respond: showLoginPage },
  { fault: 'the look-up gets no response', url: lookUpByDevice, respond: neverRespond },
  { fault: 'the token route fails', url: tokenRoute, respond: fail },
  { fault: 'the sign-in provider cannot be reached', url: provider, respond: disconnect },
  { fault: 'the sign-in provider fails', url: provider, respond: fail },
]) {
  test(`finds the viewer again after a reinstallation, although ${fault} at first`, async ({
    page,
    service,
  }) => {
    const userId = await createViewer(page, service)
    await reinstall(page)
    const newAccounts = recordNewAccounts(page)
    await page.route(url, respond)
    await page.reload()
    await page.waitForTimeout(5000)
    expect(await readUserId(page)).toBe('')
    await page.unroute(url)
    await expect(homeShelf(page)).toBeVisible()
    expect(await readUserId(page)).toBe(userId)
    expect(newAccounts).toEqual([])
  })
}

test('shows the stored shelves to a returning viewer before the sign-in provider responds', async ({
  page,
  service,
}) => {
  const userId = await createViewer(page, service)
  const areShelvesStored = () => Object.keys(localStorage).some((key) => key.includes('["shelves"'))
  await expect.poll(() => page.evaluate(areShelvesStored)).toBe(true)
  await page.route(provider, neverRespond)
  await page.route('**/api/qnv/**', neverRespond)
  await page.reload()
  const providerTimeout = page.waitForEvent('requestfailed', (request) =>
    request.url().includes('identitytoolkit'),
  )
  expect(
    await Promise.race([expect(homeShelf(page)).toBeVisible(), providerTimeout]),
    'the shelves came first',
  ).toBeUndefined()
  await page.unroute('**/api/qnv/**')
  await page.getByRole('button', { name: 'The Wrong Groom' }).first().click()
  await playButton(page).click()
  // When the request to the sign-in provider has timed out, the app continues with the stored viewer.
  await providerTimeout
  await expect.poll(() => service.eventNames()).toContain('episode-start_playing')
  expect(await readUserId(page)).toBe(userId)
})

test('creates a new viewer if the account no longer exists, and reports nothing about the old one', async ({
  page,
  service,
}) => {
  const userId = await createViewer(page, service)
  await page.goto('about:blank')
  await service.reset()
  await page.goto('/')
  await expect.poll(() => readUserId(page)).not.toBe(userId)
  await expect(homeShelf(page)).toBeVisible()
  const newId = await readUserId(page)
  await expect.poll(async () => (await service.log()).visits.map((visit) => visit.userId)).toEqual([newId])
  const { events } = await service.log()
  expect(new Set(events.map((event) => event.userId))).toEqual(new Set([newId]))
})

test('shows an error while the viewer cannot be identified, then continues automatically', async ({
  page,
}) => {
  await page.route(lookUpByDevice, neverRespond)
  await openHome(page)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await page.unroute(lookUpByDevice)
  await expect(homeShelf(page)).toBeVisible()
})

test('works although the browser refuses to store anything', async ({ page, service }) => {
  const userId = await createViewer(page, service)
  const newAccounts = recordNewAccounts(page)
  await page.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('refused', 'QuotaExceededError')
    }
  })
  await page.reload()
  await expect(homeShelf(page)).toBeVisible()
  const lastViewer = async () => (await service.requestsTo('v2.profile.wallet')).at(-1)?.userId
  await expect.poll(async () => (await service.requestsTo('v2.profile.wallet')).length).toBe(2)
  expect(await lastViewer()).toBe(userId)
  expect(newAccounts).toEqual([])
})

test('skips onboarding for a viewer who came by a link, even after a reinstallation', async ({
  page,
  service,
}) => {
  await page.addInitScript(() => {
    window.testDevice = { launchLink: 'morvelatv://playlist?slug=moonbound_qnv' }
  })
  await page.goto('/')
  await page.waitForURL(/\/playlist\?/)
  const statuses = async () =>
    (await service.requestsTo('v3.user.finalizeOnboarding')).map(({ status }) => status)
  await expect.poll(statuses).toContain(201)
  expect(await statuses()).not.toContain(401)

  await reinstall(page)
  const reinstalled = await page.context().newPage()
  await reinstalled.goto('/')
  await expect(homeShelf(reinstalled)).toBeVisible()
})
