import type { Page, Route } from '@playwright/test'
import { expect, openHome, playButton, readUserId, test } from './app'
import type { LocalService } from './localService'

const shelves = (page: Page) => page.getByText('Trending Now').first()
const provider = '**/identitytoolkit.googleapis.com/**'
const lookUp = '**/v1/user/get-user-from-device*'
const token = '**/v1/user/get-token*'

const loseLine = (route: Route) => route.abort()
const fail = (route: Route) => route.fulfill({ status: 500, body: 'Internal error' })
const showHotelPage = (route: Route) =>
  route.fulfill({ contentType: 'text/html', body: '<h1>Room number?</h1>' })
const neverAnswer = () => {}

/** Somebody who has watched before, and whom the service knows by their device. */
async function comeAsViewer(page: Page, service: LocalService) {
  await openHome(page)
  await expect(shelves(page)).toBeVisible()
  await expect.poll(() => service.requestsTo('v3.user.saveUserDevice')).not.toHaveLength(0)
  return readUserId(page)
}

const countAccountsMade = (page: Page) => {
  const made: string[] = []
  page.on('response', (response) => {
    if (response.url().includes('accounts:signUp') && response.ok()) made.push(response.url())
  })
  return made
}

/** All that a browser keeps goes, but for the device's own number, which phones give to every install. */
const reinstall = (page: Page) =>
  page.evaluate(() => {
    const deviceId = localStorage.getItem('deviceId') ?? ''
    localStorage.clear()
    localStorage.setItem('deviceId', deviceId)
  })

for (const { fault, url, answer } of [
  { fault: 'the line is away', url: /\/api\/|googleapis/, answer: loseLine },
  { fault: 'the look-up fails', url: lookUp, answer: fail },
  { fault: 'a hotel answers the look-up', url: lookUp, answer: showHotelPage },
  { fault: 'the look-up is never answered', url: lookUp, answer: neverAnswer },
  { fault: 'the token route fails', url: token, answer: fail },
  { fault: 'the sign-in is out of reach', url: provider, answer: loseLine },
  { fault: 'the sign-in fails', url: provider, answer: fail },
]) {
  test(`a reinstall while ${fault} brings the same viewer back`, async ({ page, service }) => {
    const userId = await comeAsViewer(page, service)
    await reinstall(page)
    const accountsMade = countAccountsMade(page)
    await page.route(url, answer)
    await page.reload()
    await page.waitForTimeout(5000)
    expect(await readUserId(page)).toBe('')
    await page.unroute(url)
    await expect(shelves(page)).toBeVisible()
    expect(await readUserId(page)).toBe(userId)
    expect(accountsMade).toEqual([])
  })
}

test('a returning viewer sees the kept shelves while the sign-in is still on its way', async ({
  page,
  service,
}) => {
  const userId = await comeAsViewer(page, service)
  const areKept = () => Object.keys(localStorage).some((key) => key.includes('["shelves"'))
  await expect.poll(() => page.evaluate(areKept)).toBe(true)
  await page.route(provider, neverAnswer)
  await page.route('**/api/qnv/**', neverAnswer)
  await page.reload()
  const end = page.waitForEvent('requestfailed', (request) => request.url().includes('identitytoolkit'))
  expect(await Promise.race([expect(shelves(page)).toBeVisible(), end]), 'given up first').toBeUndefined()
  await page.unroute('**/api/qnv/**')
  await page.getByRole('button', { name: 'The Wrong Groom' }).first().click()
  await playButton(page).click()
  // The provider is given up after a while, and the viewer is believed.
  await end
  await expect.poll(() => service.eventNames()).toContain('episode-start_playing')
  expect(await readUserId(page)).toBe(userId)
})

test('an account that is gone gives way to a new one, under which nothing of it is told', async ({
  page,
  service,
}) => {
  const userId = await comeAsViewer(page, service)
  await page.goto('about:blank')
  await service.reset()
  await page.goto('/')
  await expect.poll(() => readUserId(page)).not.toBe(userId)
  await expect(shelves(page)).toBeVisible()
  const newId = await readUserId(page)
  await expect.poll(async () => (await service.log()).visits.map((visit) => visit.userId)).toEqual([newId])
  const { events } = await service.log()
  expect(new Set(events.map((event) => event.userId))).toEqual(new Set([newId]))
})

test('a start that finds nobody says so, and goes on by itself', async ({ page }) => {
  await page.route(lookUp, neverAnswer)
  await openHome(page)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await page.unroute(lookUp)
  await expect(shelves(page)).toBeVisible()
})

test('a browser that refuses to keep anything shows the app all the same', async ({ page, service }) => {
  const userId = await comeAsViewer(page, service)
  const accountsMade = countAccountsMade(page)
  await page.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('refused', 'QuotaExceededError')
    }
  })
  await page.reload()
  await expect(shelves(page)).toBeVisible()
  const lastViewer = async () => (await service.requestsTo('v2.profile.wallet')).at(-1)?.userId
  await expect.poll(async () => (await service.requestsTo('v2.profile.wallet')).length).toBe(2)
  expect(await lastViewer()).toBe(userId)
  expect(accountsMade).toEqual([])
})

test('who comes by a link has the first run behind them, also after a reinstall', async ({
  page,
  service,
}) => {
  await page.addInitScript(() => {
    window.testDevice = { launchLink: 'morvelatv://playlist?slug=moonbound_qnv' }
  })
  await page.goto('/')
  await page.waitForURL(/\/playlist\?/)
  const answers = async () =>
    (await service.requestsTo('v3.user.finalizeOnboarding')).map(({ status }) => status)
  await expect.poll(answers).toContain(201)
  expect(await answers()).not.toContain(401)

  await reinstall(page)
  const nextStart = await page.context().newPage()
  await nextStart.goto('/')
  await expect(shelves(nextStart)).toBeVisible()
})
