import type { Page } from '@playwright/test'
import {
  expect,
  holdRequests,
  homeShelf,
  leaveAndReturn,
  openHome,
  readUserId,
  recordLayoutShifts,
  signUp,
  tabBar,
  test,
} from './helpers/app'
import type { LocalService } from './helpers/localService'

const email = 'anna@example.com'
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const press = (page: Page, name: string) => button(page, name).last().click()
const dialog = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text })

/** Signs up, adds coins and opens the "More" tab, which shows the e-mail address and the balance. */
async function openMoreWithAccount(page: Page, service: LocalService) {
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

/** The viewer's email address and its verification, as reported to the CRM. */
const readCrmProfiles = async (service: LocalService) =>
  (await service.requestsTo('v2.iterableWrapper.pushUpdateUserData'))
    .map(({ body }) => body?.dataFields as { email?: string; emailVerified?: boolean })
    .filter((profile) => profile.email !== undefined)

test('creates a new viewer after a sign-out, who gets pushes and can follow links', {
  tag: '@browser',
}, async ({ page, context, service }) => {
  await context.grantPermissions(['notifications'])
  const userId = await openMoreWithAccount(page, service)
  await chooseLanguage(page, 'Deutsch')
  await press(page, 'Abmelden')
  await press(page, 'Yes')

  await expect(button(page, 'Sign In')).toBeVisible()
  await expect(page.getByText(email)).toHaveCount(0)
  await expect.poll(() => readUserId(page)).not.toBe(userId)
  await expect(page.getByText('0', { exact: true })).toBeVisible()
  expect(await service.requestsTo('v3.user.signOutUserDevice')).toMatchObject([{ userId, status: 200 }])
  // Only the first launch may ask the service who last used this device.
  expect(await service.requestsTo('v1.user.getUserFromDevice')).toHaveLength(1)

  await page.getByRole('tab', { name: 'Home' }).click()
  await expect(homeShelf(page)).toBeVisible()

  const newId = await readUserId(page)
  const readPushReceiver = async () => (await service.requestsTo('v3.user.registerPushToken')).at(-1)?.userId
  await expect.poll(readPushReceiver).toBe(newId)
  const shelfRequests = await service.requestsTo('v4.discovery.shelves')
  expect(shelfRequests.filter((request) => request.userId === newId)).toHaveLength(1)
  const readCrmEvents = async () =>
    (await service.requestsTo('v1.iterableWrapper.pushTrackEvent')).map((request) => [
      request.userId,
      request.body?.eventName,
    ])
  await expect
    .poll(async () => (await readCrmEvents()).slice(-2))
    .toEqual([
      [userId, 'loggedOut'],
      [newId, 'appLaunch'],
    ])
  const readScreenViews = async () =>
    (await service.log()).events.filter((event) => event.userId === newId && event.name === 'screen-view')
  await expect.poll(readScreenViews).not.toHaveLength(0)
  await page.goto('/playlist?slug=moonbound_qnv')
  await expect.poll(() => service.eventNames()).toContain('episode-start_playing')
  expect(await readUserId(page)).toBe(newId)
})

test("forgets the previous viewer's cover test after a login, and sends the time zone for the account", async ({
  page,
  service,
}) => {
  // Simulate an A/B test in which each viewer has another variant. The responses are slow, so that the player would
  // open with a cached one.
  await page.route('**/v2/series/?slug=*', async (route) => {
    const response = await route.fetch()
    const metadataTestVariantId = route.request().headers()['user-id']
    await page.waitForTimeout(1000)
    await route.fulfill({ response, json: { ...(await response.json()), metadataTestVariantId } })
  })
  const openPlayer = () =>
    page.evaluate(() =>
      dispatchEvent(new CustomEvent('device-link', { detail: 'morvelatv://playlist?slug=moonbound_qnv' })),
    )
  const readOpenedVariants = async () =>
    (await service.log()).events
      .filter(({ name }) => name === 'series-opened')
      .map(({ userId, payload }) => [userId, payload.metadataTestVariantId])
  const readZoneSenders = async () =>
    (await service.requestsTo('v1.user.updateTimezoneOffset')).map(({ userId }) => userId)

  const accountId = await openMoreWithAccount(page, service)
  await signOut(page)
  await expect.poll(() => readUserId(page)).not.toBe(accountId)
  const anonymousId = await readUserId(page)
  await openPlayer()
  await expect.poll(readOpenedVariants).toEqual([[anonymousId, anonymousId]])
  await expect.poll(readZoneSenders).toEqual([accountId, anonymousId])

  await page.goBack()
  await press(page, 'Sign In')
  await press(page, 'Continue with Email')
  await page.getByPlaceholder('Email').fill(email)
  await page.getByPlaceholder('Password').fill('correct horse')
  await press(page, 'Next')
  await expect(page.getByText(email)).toBeVisible()
  await openPlayer()
  await expect.poll(readOpenedVariants).toEqual([
    [anonymousId, anonymousId],
    [accountId, accountId],
  ])

  expect(await readZoneSenders()).toEqual([accountId, anonymousId, accountId])
})

test('keeps the viewer signed in if the sign-out does not reach the service', async ({ page, service }) => {
  const userId = await openMoreWithAccount(page, service)
  await page.route('**/sign-out-user-device', (route) => route.abort())
  await signOut(page)
  await dialog(page, 'Sign out failed').getByRole('button', { name: 'OK' }).click()
  await expect(page.getByText(email)).toBeVisible()
  await page.reload()
  await expect(page.getByText(email)).toBeVisible()
  expect(await readUserId(page)).toBe(userId)
})

test('neither restores nor tracks a signed-out viewer while no new one can be created', async ({
  page,
  service,
}) => {
  const userId = await openMoreWithAccount(page, service)
  const provider = '**/identitytoolkit.googleapis.com/**'
  await page.route(provider, (route) => route.abort())
  await signOut(page)
  await expect(page.getByText(email)).toHaveCount(0)
  // By now the app would have sent its events, if it still had a viewer.
  await page.waitForTimeout(1000)
  await page.reload()
  await page.waitForTimeout(3000)
  await expect(page.getByText('20', { exact: true })).toHaveCount(0)
  await page.unroute(provider)
  await expect(button(page, 'Sign In')).toBeVisible()
  const newId = await readUserId(page)
  expect(newId).not.toBe(userId)
  const readNewViewers = async () =>
    (await service.log()).events
      .filter(({ name }) => name === 'auth-signed_in-new_user')
      .map((event) => event.userId)
  await expect.poll(readNewViewers).toEqual([userId, newId, newId])
})

test('congratulates once on an address that was verified outside the app', async ({ page, service }) => {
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
  await tabBar(page).getByText('More').click()
  await expect(page.getByText('50', { exact: true })).toBeVisible()

  const before = (await readCrmProfiles(service)).length
  await page.reload()
  await expect(page.getByText('50', { exact: true })).toBeVisible()
  await expect.poll(async () => (await readCrmProfiles(service)).length).toBeGreaterThan(before)
  await page.waitForTimeout(1000)
  await expect(page).toHaveURL(/\/more$/)
  const reported = (await readCrmProfiles(service)).slice(before).map(({ emailVerified }) => emailVerified)
  expect(new Set(reported)).toEqual(new Set([true]))
})

test('shows the account at a later start before the sign-in provider responds, without layout shifts', async ({
  page,
  service,
}) => {
  await openMoreWithAccount(page, service)
  const readLayoutShifts = await recordLayoutShifts(page)
  const before = (await readCrmProfiles(service)).length
  const releaseRequests = await holdRequests(page, '**/identitytoolkit.googleapis.com/**')
  await page.reload()
  await expect(page.getByText(email)).toBeVisible()
  await expect(button(page, 'Sign Out')).toBeVisible()
  await expect(button(page, 'Delete Account')).toBeVisible()
  releaseRequests()
  const reported = async () => (await readCrmProfiles(service)).slice(before).map((profile) => profile.email)
  await expect.poll(reported).not.toHaveLength(0)
  expect(new Set(await reported())).toEqual(new Set([email]))
  expect(await readLayoutShifts()).toEqual([])
})

test('applies another language immediately to texts and content, and keeps it after a restart', async ({
  page,
  service,
}) => {
  await openHome(page)
  await expect(homeShelf(page)).toBeVisible()
  await tabBar(page).getByText('More').click()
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

test('keeps the changes of two tabs that are open at the same time', async ({ page, context }) => {
  await openHome(page)
  await tabBar(page).getByText('More').click()
  const player = await context.newPage()
  await openHome(player, '/playlist?slug=the_wrong_groom_qnv')
  const listStored = (from: Page, prefix: string) =>
    from.evaluate((start) => Object.keys(localStorage).filter((key) => key.startsWith(start)), prefix)
  await expect.poll(() => listStored(page, 'default:seriesProgress/')).toHaveLength(1)
  // Chromium draws a tab in the background only once a second, which delays each click.
  await page.bringToFront()
  await chooseLanguage(page, 'Deutsch')
  // The Tab key shows the controls. The first click on the clip would only turn the sound on.
  await player.keyboard.press('Tab')
  await expect(player.getByRole('button', { name: 'Zurück' }).first()).toBeVisible()
  const language = await player.evaluate(() => localStorage.getItem('default:persistedLocalData/language'))
  expect(language).toBe('string:"de"')
  expect(await listStored(player, 'default:seriesProgress/')).toHaveLength(1)
})

test('deletes an account only after the service has confirmed it, and signs the viewer out', async ({
  page,
  service,
}) => {
  const userId = await openMoreWithAccount(page, service)
  const question = dialog(page, 'delete your account?')
  const deleteAccount = async () => {
    await press(page, 'Delete Account')
    await question.getByRole('button', { name: 'Yes' }).click()
  }
  // Pressing the Enter key twice must not delete the account.
  await press(page, 'Delete Account')
  await expect(question.getByRole('button', { name: 'No' })).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  await expect(question.getByRole('button', { name: 'Yes' })).toBeFocused()
  await page.keyboard.press('Tab')
  await expect(question.getByRole('button', { name: 'No' })).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(question).toHaveCount(0)

  // Changing the password on another device signs the viewer out here. The app must not treat that as a deletion.
  await page.request.post('/identitytoolkit.googleapis.com/v1/accounts:update', {
    headers: { authorization: 'Bearer owner' },
    data: { localId: userId, password: 'faster horse' },
  })
  await service.planResponse({ route: 'v3.user.requestDeletion', status: 500 })
  await deleteAccount()
  await dialog(page, 'Sign out failed').getByRole('button', { name: 'OK' }).click()
  await expect(page.getByText(email)).toBeVisible()
  expect(await readUserId(page)).toBe(userId)

  await deleteAccount()
  await dialog(page, 'Your account is being deleted').getByRole('button', { name: 'OK' }).click()
  await expect(button(page, 'Sign In')).toBeVisible()
  await expect(page.getByText('0', { exact: true })).toBeVisible()

  // The e-mail address can be used again, for a new account.
  expect(await signUp(page, email)).not.toBe(userId)
  await page.goto('/more')
  await expect(page.getByText('0', { exact: true })).toBeVisible()

  await service.planResponse({ route: 'v3.user.requestDeletion', cutOff: true })
  await deleteAccount()
  await dialog(page, 'Your account is being deleted').getByRole('button', { name: 'OK' }).click()
  await expect(button(page, 'Sign In')).toBeVisible()
})

test('lets a web page close itself but not replace the app, and runs no script from a link', async ({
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
  await expect(tabBar(page)).toBeVisible()

  await page.goto('/web-view?url=javascript:parent.stolen=true')
  await expect(tabBar(page)).toBeVisible()
  expect(await page.evaluate(() => 'stolen' in window)).toBe(false)
})

test('opens the wallet from the balance, and leads back to "More" even if a link has opened it', async ({
  page,
}) => {
  await openHome(page, '/more/wallet')
  await press(page, 'Back')
  await expect(page).toHaveURL(/more$/)
  await page.getByText('0', { exact: true }).click()
  await expect(page).toHaveURL(/wallet/)
  await expect(button(page, 'Transaction History')).toBeVisible()
  await press(page, 'Back')
  await expect(page).toHaveURL(/more$/)
})
