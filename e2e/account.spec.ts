import type { Page } from '@playwright/test'
import { expect, holdBack, leaveAndReturn, openHome, readUserId, signUp, test, watchMoves } from './app'
import { clipInView } from './clips'
import type { LocalService } from './localService'

const email = 'anna@example.com'
const tabs = (page: Page) => page.getByRole('tablist').filter({ hasText: 'More' })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const press = (page: Page, name: string) => button(page, name).last().click()
const dialog = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text })

/** Somebody with an account and coins, on the tab that shows both. */
async function comeWithAccount(page: Page, service: LocalService) {
  const userId = await signUp(page, email)
  await service.grant(userId, { coins: 20 })
  await page.goto('/more')
  await expect(page.getByText(email)).toBeVisible()
  await expect(page.getByText('20', { exact: true })).toBeVisible()
  return userId
}

async function chooseLanguage(page: Page, name: string) {
  await press(page, 'Language')
  await page.getByRole('radio', { name }).click()
  await press(page, 'Save')
}

async function signOut(page: Page) {
  await press(page, 'Sign Out')
  await dialog(page, 'Are you sure you want to sign out?').getByRole('button', { name: 'Yes' }).click()
}

/** What the CRM was told of who the viewer is. */
const toldProfiles = async (service: LocalService) =>
  (await service.requestsTo('v2.iterableWrapper.pushUpdateUserData'))
    .map(({ body }) => body?.dataFields as { email?: string; emailVerified?: boolean })
    .filter((profile) => profile.email !== undefined)

test('who signs out leaves a new viewer behind, whom links reach', async ({ page, service }) => {
  const userId = await comeWithAccount(page, service)
  await chooseLanguage(page, 'Deutsch')
  await press(page, 'Abmelden')
  await press(page, 'Yes')

  await expect(button(page, 'Sign In')).toBeVisible()
  await expect(page.getByText(email)).toHaveCount(0)
  await expect.poll(() => readUserId(page)).not.toBe(userId)
  await expect(page.getByText('0', { exact: true })).toBeVisible()
  expect(await service.requestsTo('v3.user.signOutUserDevice')).toMatchObject([{ userId, status: 200 }])
  // One of the first start.
  expect(await service.requestsTo('v1.user.getUserFromDevice')).toHaveLength(1)

  await page.getByRole('tab', { name: 'Home' }).click()
  await expect(page.getByText('Trending now').first()).toBeVisible()

  const newId = await readUserId(page)
  const asked = await service.requestsTo('v4.discovery.shelves')
  expect(asked.filter((request) => request.userId === newId)).toHaveLength(1)
  const toldToCrm = async () =>
    (await service.requestsTo('v1.iterableWrapper.pushTrackEvent')).map((told) => [
      told.userId,
      told.body?.eventName,
    ])
  await expect
    .poll(async () => (await toldToCrm()).slice(-2))
    .toEqual([
      [userId, 'loggedOut'],
      [newId, 'appLaunch'],
    ])
  const screens = async () =>
    (await service.log()).events.filter((event) => event.userId === newId && event.name === 'screen-view')
  await expect.poll(screens).not.toHaveLength(0)
  await page.goto('/playlist?slug=moonbound_qnv')
  await expect.poll(() => service.eventNames()).toContain('episode-start_playing')
  expect(await readUserId(page)).toBe(newId)
})

test('a sign-out that the service never hears of keeps the viewer signed in', async ({ page, service }) => {
  const userId = await comeWithAccount(page, service)
  await page.route('**/sign-out-user-device', (route) => route.abort())
  await signOut(page)
  await dialog(page, 'Sign out failed').getByRole('button', { name: 'OK' }).click()
  await expect(page.getByText(email)).toBeVisible()
  await page.reload()
  await expect(page.getByText(email)).toBeVisible()
  expect(await readUserId(page)).toBe(userId)
})

test('who has signed out does not come back, although nobody could take their place yet', async ({
  page,
  service,
}) => {
  const userId = await comeWithAccount(page, service)
  const provider = '**/identitytoolkit.googleapis.com/**'
  await page.route(provider, (route) => route.abort())
  await signOut(page)
  await expect(page.getByText(email)).toHaveCount(0)
  await page.reload()
  await page.waitForTimeout(3000)
  await expect(page.getByText('20', { exact: true })).toHaveCount(0)
  await page.unroute(provider)
  await expect(button(page, 'Sign In')).toBeVisible()
  expect(await readUserId(page)).not.toBe(userId)
})

test('an address that is verified while the viewer is away is celebrated once', async ({ page, service }) => {
  await signUp(page, email)
  await expect(dialog(page, 'Earn 50 coins')).toContainText(email)
  await expect.poll(() => service.mails()).toHaveLength(1)
  const [mail] = await service.mails()
  await fetch(mail?.text.match(/http\S+/)?.[0] ?? '', { redirect: 'manual' })

  await leaveAndReturn(page)
  await expect(dialog(page, 'Congratulations!')).toBeVisible()
  await expect(dialog(page, 'Earn 50 coins')).toHaveCount(0)
  await press(page, 'Continue')
  await expect(dialog(page, 'Congratulations!')).toHaveCount(0)
  await tabs(page).getByText('More').click()
  await expect(page.getByText('50', { exact: true })).toBeVisible()

  const before = (await toldProfiles(service)).length
  await page.reload()
  await expect(page.getByText('50', { exact: true })).toBeVisible()
  await expect.poll(async () => (await toldProfiles(service)).length).toBeGreaterThan(before)
  await page.waitForTimeout(1000)
  await expect(page).toHaveURL(/\/more$/)
  const told = (await toldProfiles(service)).slice(before).map(({ emailVerified }) => emailVerified)
  expect(new Set(told)).toEqual(new Set([true]))
})

test('a later start knows who has an account before the provider has answered, and nothing moves', async ({
  page,
  service,
}) => {
  await comeWithAccount(page, service)
  const readMoved = await watchMoves(page)
  const before = (await toldProfiles(service)).length
  const answer = await holdBack(page, '**/identitytoolkit.googleapis.com/**')
  await page.reload()
  await expect(page.getByText(email)).toBeVisible()
  await expect(button(page, 'Sign Out')).toBeVisible()
  await expect(button(page, 'Delete Account')).toBeVisible()
  answer()
  const told = async () => (await toldProfiles(service)).slice(before).map((profile) => profile.email)
  await expect.poll(told).not.toHaveLength(0)
  expect(new Set(await told())).toEqual(new Set([email]))
  expect(await readMoved()).toEqual([])
})

test('another language reaches texts, requests and shelves at once, and stays', async ({ page, service }) => {
  await openHome(page)
  await expect(page.getByText('Trending Now').first()).toBeVisible()
  await tabs(page).getByText('More').click()
  await chooseLanguage(page, 'Deutsch')
  await expect(page.getByText('Support kontaktieren')).toBeVisible()
  const lastLanguage = async () => (await service.requestsTo('v4.discovery.shelves')).at(-1)?.headers.language
  await expect.poll(lastLanguage).toBe('de')
  const lastClips = async () => (await service.requestsTo('v1.forYou.getForYouItemGroups')).at(-1)
  await expect.poll(async () => (await lastClips())?.headers.language).toBe('de')
  for (const _ of ['now', 'after a restart']) {
    await page.getByRole('tab', { name: 'Startseite' }).click()
    await expect(page.getByText('Gerade angesagt').first()).toBeVisible()
    await page.reload()
  }
  await page.goto('/more/language')
  await page.getByRole('radio', { name: 'English' }).click()
  await press(page, 'Speichern')
  await expect(page).toHaveURL(/more$/)
})

test('two tabs leave each other what they have changed', async ({ page, context }) => {
  await openHome(page)
  await tabs(page).getByText('More').click()
  const player = await context.newPage()
  await openHome(player, '/playlist?slug=the_wrong_groom_qnv')
  const readStored = (from: Page) =>
    from.evaluate(() => JSON.parse(localStorage.getItem('default:root')?.slice('string:'.length) ?? '{}'))
  await expect.poll(async () => Object.keys((await readStored(page)).seriesProgress ?? {})).toHaveLength(1)
  await chooseLanguage(page, 'Deutsch')
  await clipInView(player).click()
  await expect(player.getByRole('button', { name: 'Zurück' }).first()).toBeVisible()
  const { persistedLocalData, seriesProgress } = await readStored(player)
  expect(persistedLocalData.language).toBe('de')
  expect(Object.keys(seriesProgress)).toHaveLength(1)
})

test('an account is deleted when the service has agreed, and nothing is left of it', async ({
  page,
  service,
}) => {
  const userId = await comeWithAccount(page, service)
  const deleteAccount = async () => {
    await press(page, 'Delete Account')
    await dialog(page, 'delete your account?').getByRole('button', { name: 'Yes' }).click()
  }
  // A new password, chosen elsewhere, ends the sign-in here: that is no deleted account.
  await page.request.post('/identitytoolkit.googleapis.com/v1/accounts:update', {
    headers: { authorization: 'Bearer owner' },
    data: { localId: userId, password: 'faster horse' },
  })
  await service.planAnswer({ route: 'v3.user.requestDeletion', status: 500 })
  await deleteAccount()
  await dialog(page, 'Sign out failed').getByRole('button', { name: 'OK' }).click()
  await expect(page.getByText(email)).toBeVisible()
  expect(await readUserId(page)).toBe(userId)

  await deleteAccount()
  await dialog(page, 'Your account is being deleted').getByRole('button', { name: 'OK' }).click()
  await expect(button(page, 'Sign In')).toBeVisible()
  await expect(page.getByText('0', { exact: true })).toBeVisible()

  // The address is free again, and stands for somebody else.
  expect(await signUp(page, email)).not.toBe(userId)
  await page.goto('/more')
  await expect(page.getByText('0', { exact: true })).toBeVisible()

  await service.planAnswer({ route: 'v3.user.requestDeletion', cutOff: true })
  await deleteAccount()
  await dialog(page, 'Your account is being deleted').getByRole('button', { name: 'OK' }).click()
  await expect(button(page, 'Sign In')).toBeVisible()
})

test('a page of the web can close itself but not take the place of the app, and a script is no page', async ({
  page,
  service,
}) => {
  await page.route('**/puzzle', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<a href="/terms" target="_top">Leave</a>
        <button onclick="parent.postMessage(JSON.stringify({ action: 'solved' }), '*')">Solve</button>`,
    }),
  )
  await openHome(page, `/web-view-with-header?url=${service.url}/puzzle&actionNameToCloseOn=solved`)
  const puzzle = page.frameLocator('iframe')
  await puzzle.getByRole('link', { name: 'Leave' }).click()
  await puzzle.getByRole('button', { name: 'Solve' }).click()
  await expect(tabs(page)).toBeVisible()

  await page.goto('/web-view?url=javascript:parent.stolen=true')
  await expect(tabs(page)).toBeVisible()
  expect(await page.evaluate(() => 'stolen' in window)).toBe(false)
})

test('the amount leads into the wallet, and a link to the wallet has a way out', async ({ page }) => {
  await openHome(page, '/more/wallet')
  await press(page, 'Back')
  await expect(page).toHaveURL(/more$/)
  await page.getByText('0', { exact: true }).click()
  await expect(page).toHaveURL(/wallet/)
  await expect(button(page, 'Transaction History')).toBeVisible()
  await press(page, 'Back')
  await expect(page).toHaveURL(/more$/)
})
