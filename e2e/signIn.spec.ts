import type { Page } from '@playwright/test'
import {
  continueWatching,
  expect,
  holdRequests,
  openHome,
  openOtherPhone,
  playButton,
  readUserId,
  tabBar,
  test,
} from './helpers/app'
import type { LocalService } from './helpers/localService'

const email = 'anna@example.com'
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Starts a series as an anonymous viewer, and adds coins to their balance. */
async function startSeries(page: Page, service: LocalService, title: string, coins: number) {
  await openHome(page)
  await page.getByRole('button', { name: title, exact: true }).last().click()
  await playButton(page).click()
  await expect.poll(() => service.eventNames()).toContain('episode-start_playing')
  await page.goto('/')
  await expect(continueWatching(page)).toHaveAccessibleName(title)
  const userId = await readUserId(page)
  await service.grant(userId, { coins })
  return userId
}

/** Opens a locked episode, and checks the balance that it shows. */
async function expectCoins(page: Page, coins: number) {
  await page.goto('/playlist?slug=the_wrong_groom_qnv&episodeNumber=4')
  await expect(page.getByText(String(coins), { exact: true })).toBeVisible()
}

async function enterCredentials(page: Page, password: string) {
  await page.getByPlaceholder('Email').fill(email)
  await page.keyboard.press('Enter')
  await expect(page.getByPlaceholder('Password')).toBeFocused()
  await page.getByPlaceholder('Password').fill(password)
  await press(page, 'Next')
}

const openSignIn = (page: Page) => openHome(page, '/sign-in?source=sign-in-to-section')

test('keeps id, coins and progress when an anonymous viewer signs up', async ({ page, service }) => {
  const userId = await startSeries(page, service, 'Moonbound', 20)
  await openSignIn(page)
  await press(page, 'Continue with Email')
  await enterCredentials(page, '12345')
  const tooShort = page.getByText('Passwords must be at least 6 characters long')
  await expect(tooShort).toBeVisible()
  await press(page, 'Forgot Password?')
  await expect(page.getByRole('button', { name: 'Reset Password' })).toBeVisible()
  await expect(tooShort).toHaveCount(0)
  await press(page, 'Back')
  await enterCredentials(page, 'correct horse ')
  await expect(page).toHaveURL(/verify-email\?source=sign-in/)
  await expect
    .poll(() => service.requestsTo('v3.user.handleEmailVerification'))
    .toMatchObject([{ userId, status: 200, body: { resend: false, email } }])
  await expect.poll(() => service.requestsTo('v1.profile.subscribeToMarketingEmails')).toHaveLength(1)

  await page.goto('/')
  await expect(continueWatching(page)).toHaveAccessibleName('Moonbound')
  expect(await readUserId(page)).toBe(userId)
  await expectCoins(page, 20)
  expect(await service.requestsTo('v3.user.transferUser')).toHaveLength(0)
})

test('adds what an anonymous viewer has on this phone to the account that they log in to', async ({
  page,
  browser,
  service,
}) => {
  test.slow()
  // Delay the flags until after the sign-up. They decide whether the e-mail address must be verified.
  const releaseFlags = await holdRequests(page, '**/api/frontend*')
  const userId = await startSeries(page, service, 'Moonbound', 20)
  await openSignIn(page)
  await press(page, 'Continue with Email')
  await enterCredentials(page, 'correct horse')
  await expect(continueWatching(page)).toBeVisible()
  releaseFlags()
  await expect(page).toHaveURL(/verify-email/)

  const other = await openOtherPhone(browser, service)
  // The service only transfers coins from registered devices. Let the registration fail, so that the app has to repeat
  // it before the transfer.
  const deviceSave = '**/save-device-device'
  await other.route(deviceSave, (route) => route.abort())
  expect(await startSeries(other, service, 'The Wrong Groom', 30)).not.toBe(userId)
  await openSignIn(other)
  await press(other, 'Continue with Email')
  await other.unroute(deviceSave)
  const error = other.getByText('The password is invalid')
  for (const password of ['wrong horse', 'wrong cow']) {
    await enterCredentials(other, password)
    await expect(error).toBeVisible()
  }
  await press(other, 'Forgot Password?')
  await other.getByPlaceholder('Email').fill(email)
  await press(other, 'Reset Password')
  await expect(other.getByText(`password reset link to your email at ${email}`)).toBeVisible()
  const link = (await service.mails()).at(-1)?.text.match(/http\S+/)?.[0] ?? ''
  const mailPage = await other.context().newPage()
  await mailPage.goto(link)
  await mailPage.getByLabel('Password').fill('faster horse')
  await press(mailPage, 'Reset Password')
  await expect(mailPage.getByRole('heading')).toHaveText('Your new password is set')
  await mailPage.close()
  await press(other, 'Back to Login')
  // The transfer of coins and progress must succeed although its first requests fail.
  const route = 'v3.user.transferUser'
  await service.planResponse({ route, times: 2, status: 500 })
  await service.planResponse({ route, cutOff: true })
  await enterCredentials(other, 'faster horse')
  await expect(tabBar(other)).toBeVisible()
  await other.reload()
  await expect(continueWatching(other)).toHaveCount(2)
  expect(await readUserId(other)).toBe(userId)
  await expectCoins(other, 50)
  await other.context().close()
})

test('stays on the current screen if the viewer goes back before the login is completed', async ({
  page,
}) => {
  await openHome(page)
  await page.getByRole('tab', { name: 'More' }).click()
  await press(page, 'Sign In')
  await press(page, 'Continue with Email')
  let isResponseLost = true
  await page.route('**/accounts:signUp*', async (route) => {
    const response = await route.fetch()
    await (isResponseLost ? route.abort() : route.fulfill({ response }))
  })
  await enterCredentials(page, 'correct horse')
  await expect(page.getByRole('alert')).toHaveText('No connection. Check your internet and try again.')

  isResponseLost = false
  const releaseLogin = await holdRequests(page, '**/accounts:signInWithPassword*')
  await press(page, 'Next')
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Sign In' })).toBeVisible()
  releaseLogin()
  await expect(page.getByText(email)).toBeVisible()
  await expect(page).toHaveURL(/more$/)
  await page.getByRole('tab', { name: 'Home' }).click()
  await expect(page).toHaveURL(/verify-email/)
})

test('logs in to the same viewer with the same Google account', async ({ page, browser, service }) => {
  test.slow()
  await openSignIn(page)
  const openGoogle = async (from: Page) => {
    const [popup] = await Promise.all([from.waitForEvent('popup'), press(from, 'Continue with Google')])
    return popup
  }

  // If the viewer closes Google's window, the app must not show an error.
  await (await openGoogle(page)).close()
  const userId = await readUserId(page)
  const popup = await openGoogle(page)
  await popup.getByText('Add new account').click()
  await popup.locator('#email-input').fill(email)
  await popup.locator('#sign-in').click()
  await expect(page).toHaveURL(/verify-email/)
  expect(await readUserId(page)).toBe(userId)
  expect(await service.eventNames()).not.toContain('SocialLoginError')

  const other = await openOtherPhone(browser, service)
  await openSignIn(other)
  const secondPopup = await openGoogle(other)
  await secondPopup.getByText(email).click()
  await expect.poll(() => readUserId(other)).toBe(userId)
  await expect(tabBar(other)).toBeVisible()
  await other.context().close()
})
