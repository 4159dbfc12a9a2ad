import type { Page } from '@playwright/test'
import { expect, homeShelf, longPressLogo, openHome, readUserId, signUp, test } from './helpers/app'
import { expectPlaying } from './helpers/clips'
import { type LocalService, startLocalService } from './helpers/localService'

const CODE = 'open sesame'
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last()
const press = (page: Page, name: string | RegExp) => button(page, name).click()
const dialog = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text })

async function enterCode(page: Page, code: string) {
  await page.getByTestId('dev-menu-password-input').fill(code)
  await page.getByTestId('dev-menu-password-submit').click()
}

/** Opens the developer menu with the valid code. */
async function openMenu(page: Page) {
  await openHome(page, '/more')
  await longPressLogo(page)
  await enterCode(page, CODE)
  await expect(button(page, 'CLEAR USER DATA')).toBeVisible()
}

/** Restarts the app, as the developer menu asks after every change. */
async function restart(page: Page) {
  await expect(page.getByText('Restart the app!')).toBeVisible()
  await page.reload()
  await expect(homeShelf(page)).toBeVisible()
}

async function switchViewer(page: Page, userId: string) {
  await press(page, 'Set UserId')
  await page.getByPlaceholder('start typing').fill(userId)
  await press(page, 'Submit')
}

async function createOtherViewer(page: Page, service: LocalService) {
  const browser = page.context().browser()
  const context = await browser?.newContext({ baseURL: service.url })
  const otherPage = await context?.newPage()
  if (!context || !otherPage) throw new Error('There is no other browser window')
  await openHome(otherPage)
  await expect(homeShelf(otherPage)).toBeVisible()
  const userId = await readUserId(otherPage)
  await context.close()
  return userId
}

test('opens only with a valid code, which is never stored or logged', async ({ page, service }) => {
  await openHome(page, '/dev-menu')
  await expect(homeShelf(page)).toBeVisible()
  await page.getByTestId('dev-menu-trigger').click()
  await page.waitForTimeout(300)
  await expect(page.getByTestId('dev-menu-password-input')).toHaveCount(0)

  await longPressLogo(page)
  const error = page.getByTestId('dev-menu-password-error')
  await enterCode(page, 'guess')
  await expect(error).toHaveText('Invalid code')
  await expect(page.getByTestId('dev-menu-password-input')).toHaveValue('')

  await page.context().setOffline(true)
  await page.getByTestId('dev-menu-password-input').fill('o')
  await expect(error).toHaveCount(0)
  await enterCode(page, CODE)
  await expect(error).toBeVisible()
  await page.context().setOffline(false)
  // The request is not repeated when the connection returns: the tester has to enter the code again.
  await page.waitForTimeout(1000)
  await expect(error).toBeVisible()
  await enterCode(page, CODE)
  await expect(button(page, 'CLEAR USER DATA')).toBeVisible()

  // Wait until the app has stored its query cache and its events, which takes up to a second.
  await page.waitForTimeout(1500)
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage }))).not.toContain(CODE)
  expect(JSON.stringify(await service.log())).not.toContain(CODE)
  await press(page, 'Storage')
  await expect(page.getByText('devMenuPassword: ••••')).toBeVisible()

  await page.goto('/')
  await longPressLogo(page)
  await expect(button(page, 'CLEAR USER DATA')).toBeVisible()
  await press(page, 'Clear Rewards')
  await expect.poll(async () => (await service.requestsTo('v1.reward.clearRewards'))[0]?.status).toBe(200)
})

test('keeps a chosen variant after a restart, until all are reset', async ({ page }) => {
  const puzzle = button(page, 'Daily Puzzle')
  await openMenu(page)
  await press(page, 'Unleash')
  await page.getByPlaceholder('Type to filter...').fill('PUZZLE')
  await expect(button(page, 'EmailFunnel')).toHaveCount(0)
  await press(page, 'DailyPuzzle')
  await page.getByRole('checkbox', { name: 'with_puzzle' }).click()
  await restart(page)
  await page.goto('/more')
  await expect(puzzle).toBeVisible()

  await longPressLogo(page)
  await press(page, 'Unleash')
  await press(page, 'Reset All Overrides')
  await restart(page)
  await page.goto('/more')
  await expect(button(page, 'Language')).toBeVisible()
  await page.waitForTimeout(1000)
  await expect(puzzle).toHaveCount(0)
})

test('switches to another service at the next start, and back after a reset', async ({ page, service }) => {
  const other = await startLocalService({ authEmulator: service.url })
  const countOwnRequests = async () => (await service.requestsTo('v4.discovery.shelves')).length
  const countOtherRequests = async () => (await other.requestsTo('v4.discovery.shelves')).length
  const openServers = async () => {
    await press(page, 'Developer & QA')
    await press(page, 'Orvane Server')
    await expect(page.getByRole('img', { name: 'Good' })).toBeVisible()
  }
  try {
    await openMenu(page)
    await openServers()
    await page.getByPlaceholder('Orvane URL (including https://)').fill(other.url)
    await press(page, 'Update')
    await expect(page.getByText('Restart the app!')).toBeVisible()
    expect(await countOtherRequests()).toBe(0)
    await restart(page)
    await expect.poll(countOtherRequests).toBeGreaterThan(0)
    const before = await countOwnRequests()

    await longPressLogo(page)
    await openServers()
    await expect(page.getByText(`Current: ${other.url}`)).toBeVisible()
    expect(await countOwnRequests()).toBe(before)
    await page.getByRole('button', { name: 'Reset' }).first().click()
    await restart(page)
    await expect.poll(countOwnRequests).toBeGreaterThan(before)
  } finally {
    await other.close()
  }
})

test('switches to another viewer and back, and can sign out afterwards', async ({ page, service }) => {
  const warning = dialog(page, 'ATTENTION')
  const otherId = await createOtherViewer(page, service)
  const own = await signUp(page, 'anna@example.com')
  await openMenu(page)
  await press(page, 'Developer & QA')

  await switchViewer(page, 'nobody')
  await page.waitForTimeout(500)
  expect(await readUserId(page)).toBe(own)
  await switchViewer(page, otherId)
  await press(page, 'I will treat my powers with respect')
  await warning.getByRole('button', { name: 'Dismiss' }).click()
  expect(await readUserId(page)).toBe(otherId)
  await page.goBack()
  await press(page, 'Restore UserId')
  await press(page, 'I will treat my powers with respect')
  await restart(page)
  expect(await readUserId(page)).toBe(own)

  await longPressLogo(page)
  await press(page, 'Developer & QA')
  await switchViewer(page, otherId)
  await press(page, 'I will treat my powers with respect')
  await restart(page)
  expect(await readUserId(page)).toBe(otherId)
  await warning.getByRole('button', { name: 'Open Settings' }).click()
  await expect(page).toHaveURL(/developer$/)
  await warning.getByRole('button', { name: 'Dismiss' }).click()
  await press(page, 'Restore UserId')
  await restart(page)
  expect(await readUserId(page)).toBe(own)

  await page.goto('/more')
  await press(page, 'Sign Out')
  await press(page, 'Yes')
  await expect(button(page, 'Sign In')).toBeVisible()
  await expect.poll(() => readUserId(page)).not.toBe(own)
  expect(await readUserId(page)).not.toBe(otherId)
})

test('turns the consent service on, and resets a decision', async ({ page }) => {
  const accept = button(page, 'Accept All')
  await openMenu(page)
  await press(page, 'Developer & QA')
  await page.getByRole('switch', { name: 'OneTrust feature flag enabled' }).click()
  await expect(page.getByText('Restart the app!')).toBeVisible()
  await page.reload()
  await accept.click()
  await expect(accept).toHaveCount(0)

  await longPressLogo(page)
  await press(page, 'Developer & QA')
  await press(page, 'Reset User Consent')
  await page.reload()
  await expect(accept).toBeVisible()
})

test('creates a new viewer after clearing user data, and keeps the menu unlocked', async ({ page }) => {
  await openMenu(page)
  const userId = await readUserId(page)
  await press(page, 'CLEAR USER DATA')
  await dialog(page, 'User data cleared!').getByRole('button', { name: 'OK' }).click()
  expect(await readUserId(page)).not.toBe(userId)
  await press(page, 'Storage')
  await expect(page.getByText('devMenuPassword: ••••')).toBeVisible()
  await expect(page.getByText('didCompleteOnboarding: –')).toBeVisible()
})

test('plays a series in the chosen content branch', async ({ page }) => {
  /** Returns the name of the branch whose episodes the player shows. */
  async function openSeries() {
    const response = page.waitForResponse(/v4\/series\/\d+\/playlist/)
    await page.goto('/playlist?slug=seven_days_before_you_qnv&episodeNumber=1')
    const { branchData } = await (await response).json()
    await expectPlaying(page, 'episode-01')
    return branchData.name
  }

  await openMenu(page)
  const first = await openSeries()
  const other = first === 'original' ? 'she-stays' : 'original'
  await page.goto('/')
  await longPressLogo(page)
  await press(page, 'Content Branches / SI Tests')
  await press(page, `${first} Seven Days Before You`)
  // Wait until the service has stored the new branch. The app then reloads the shelves.
  const reload = page.waitForRequest('**/v4/discovery/shelves*')
  await page.getByRole('checkbox', { name: other }).click()
  await reload
  await expect(button(page, `${other} Seven Days Before You`)).toBeVisible()
  expect(await openSeries()).toBe(other)
})
