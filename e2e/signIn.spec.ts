import type { Browser, Page } from '@playwright/test'
import { expect, holdBack, openHome, playButton, readUserId, test } from './app'
import type { LocalService } from './localService'

const email = 'anna@example.com'
const tabs = (page: Page) => page.getByRole('tablist').filter({ hasText: 'More' })
const continueWatching = (page: Page) =>
  page.getByRole('heading', { name: 'Continue Watching', exact: true }).locator('..').getByRole('button')
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Leaves an anonymous viewer with coins and a series that they have begun. */
async function beginSeries(page: Page, service: LocalService, title: string, coins: number) {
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

/** The first locked episode shows what the viewer has. */
async function expectCoins(page: Page, coins: number) {
  await page.goto('/playlist?slug=the_wrong_groom_qnv&episodeNumber=4')
  await expect(page.getByText(String(coins), { exact: true })).toBeVisible()
}

async function enter(page: Page, password: string) {
  await page.getByPlaceholder('Email').fill(email)
  await page.keyboard.press('Enter')
  await expect(page.getByPlaceholder('Password')).toBeFocused()
  await page.getByPlaceholder('Password').fill(password)
  await press(page, 'Next')
}

const openSignIn = (page: Page) => openHome(page, '/sign-in?source=sign-in-to-section')

/** A device of its own, with another anonymous viewer. */
async function takeAnotherPhone(browser: Browser, service: LocalService) {
  const { viewport, isMobile, hasTouch, locale } = test.info().project.use
  const phone = await browser.newContext({ viewport, isMobile, hasTouch, locale, baseURL: service.url })
  return phone.newPage()
}

test('an anonymous viewer signs up and keeps id, coins and series', async ({ page, service }) => {
  const userId = await beginSeries(page, service, 'Moonbound', 20)
  await openSignIn(page)
  await press(page, 'Continue with Email')
  await enter(page, '12345')
  const tooShort = page.getByText('Passwords must be at least 6 characters long')
  await expect(tooShort).toBeVisible()
  await press(page, 'Forgot Password?')
  await expect(page.getByRole('button', { name: 'Reset Password' })).toBeVisible()
  await expect(tooShort).toHaveCount(0)
  await press(page, 'Back')
  await enter(page, 'correct horse ')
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

test('a viewer comes back on another phone and finds everything, old and new', async ({
  page,
  browser,
  service,
}) => {
  test.slow()
  // The viewer is quicker than their tests, which say whether the address is to be proven.
  const releaseTests = await holdBack(page, '**/api/frontend*')
  const userId = await beginSeries(page, service, 'Moonbound', 20)
  await openSignIn(page)
  await press(page, 'Continue with Email')
  await enter(page, 'correct horse')
  await expect(continueWatching(page)).toBeVisible()
  releaseTests()
  await expect(page).toHaveURL(/verify-email/)

  const other = await takeAnotherPhone(browser, service)
  // Only from a known device may they take along what they have here.
  const deviceSave = '**/save-device-device'
  await other.route(deviceSave, (route) => route.abort())
  expect(await beginSeries(other, service, 'The Wrong Groom', 30)).not.toBe(userId)
  await openSignIn(other)
  await press(other, 'Continue with Email')
  await other.unroute(deviceSave)
  const refusal = other.getByText('The password is invalid')
  for (const password of ['wrong horse', 'wrong cow']) {
    await enter(other, password)
    await expect(refusal).toBeVisible()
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
  // What they had here comes along, however often the request for it is lost.
  const route = 'v3.user.transferUser'
  await service.planAnswer({ route, times: 2, status: 500 })
  await service.planAnswer({ route, cutOff: true })
  await enter(other, 'faster horse')
  await expect(tabs(other)).toBeVisible()
  await other.reload()
  await expect(continueWatching(other)).toHaveCount(2)
  expect(await readUserId(other)).toBe(userId)
  await expectCoins(other, 50)
  await other.context().close()
})

test('a lost answer and a hasty way back leave a viewer with their account where they are', async ({
  page,
}) => {
  await openHome(page)
  await page.getByRole('tab', { name: 'More' }).click()
  await press(page, 'Sign In')
  await press(page, 'Continue with Email')
  let isAnswerLost = true
  await page.route('**/accounts:signUp*', async (route) => {
    const response = await route.fetch()
    await (isAnswerLost ? route.abort() : route.fulfill({ response }))
  })
  await enter(page, 'correct horse')
  await expect(page.getByRole('alert')).toHaveText('No connection. Check your internet and try again.')

  isAnswerLost = false
  const releaseLogin = await holdBack(page, '**/accounts:signInWithPassword*')
  await press(page, 'Next')
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Sign In' })).toBeVisible()
  releaseLogin()
  await expect(page.getByText(email)).toBeVisible()
  await expect(page).toHaveURL(/more$/)
  await page.getByRole('tab', { name: 'Home' }).click()
  await expect(page).toHaveURL(/verify-email/)
})

test('a made-up Google account opens the same viewer again', async ({ page, browser, service }) => {
  test.slow()
  await openSignIn(page)
  const openGoogle = async (from: Page) => {
    const [popup] = await Promise.all([from.waitForEvent('popup'), press(from, 'Continue with Google')])
    return popup
  }

  // Closing it is no failure.
  await (await openGoogle(page)).close()
  const userId = await readUserId(page)
  const popup = await openGoogle(page)
  await popup.getByText('Add new account').click()
  await popup.locator('#email-input').fill(email)
  await popup.locator('#sign-in').click()
  await expect(page).toHaveURL(/verify-email/)
  expect(await readUserId(page)).toBe(userId)
  expect(await service.eventNames()).not.toContain('SocialLoginError')

  const other = await takeAnotherPhone(browser, service)
  await openSignIn(other)
  const again = await openGoogle(other)
  await again.getByText(email).click()
  await expect.poll(() => readUserId(other)).toBe(userId)
  await expect(tabs(other)).toBeVisible()
  await other.context().close()
})
