import type { Page } from '@playwright/test'
import { expect, holdLogo, openHome, readUserId, signUp, test } from './app'
import { expectPlaying } from './clips'
import { type LocalService, startLocalService } from './localService'

const CODE = 'open sesame'
const shelves = (page: Page) => page.getByText('Trending Now').first()
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last()
const press = (page: Page, name: string | RegExp) => button(page, name).click()
const dialog = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text })

async function giveCode(page: Page, code: string) {
  await page.getByTestId('dev-menu-password-input').fill(code)
  await page.getByTestId('dev-menu-password-submit').click()
}

/** Somebody with the code, in the menu. */
async function enterMenu(page: Page) {
  await openHome(page, '/more')
  await holdLogo(page)
  await giveCode(page, CODE)
  await expect(button(page, 'CLEAR USER DATA')).toBeVisible()
}

/** What every change ends with. */
async function restart(page: Page) {
  await expect(page.getByText('Restart the app!')).toBeVisible()
  await page.reload()
  await expect(shelves(page)).toBeVisible()
}

async function switchTo(page: Page, userId: string) {
  await press(page, 'Set UserId')
  await page.getByPlaceholder('start typing').fill(userId)
  await press(page, 'Submit')
}

/** Another viewer of the same service. */
async function findStranger(page: Page, service: LocalService) {
  const browser = page.context().browser()
  const context = await browser?.newContext({ baseURL: service.url })
  const theirs = await context?.newPage()
  if (!context || !theirs) throw new Error('There is no other browser window')
  await openHome(theirs)
  await expect(shelves(theirs)).toBeVisible()
  const userId = await readUserId(theirs)
  await context.close()
  return userId
}

test('only a code that the service knows opens the menu, and nobody can read it afterwards', async ({
  page,
  service,
}) => {
  await openHome(page, '/dev-menu')
  await expect(shelves(page)).toBeVisible()
  await page.getByTestId('dev-menu-trigger').click()
  await page.waitForTimeout(300)
  await expect(page.getByTestId('dev-menu-password-input')).toHaveCount(0)

  await holdLogo(page)
  const error = page.getByTestId('dev-menu-password-error')
  await giveCode(page, 'guess')
  await expect(error).toHaveText('Invalid code')
  await expect(page.getByTestId('dev-menu-password-input')).toHaveValue('')

  await page.context().setOffline(true)
  await page.getByTestId('dev-menu-password-input').fill('o')
  await expect(error).toHaveCount(0)
  await giveCode(page, CODE)
  await expect(error).toBeVisible()
  await page.context().setOffline(false)
  // Nothing waits for the network: the code has to be given again.
  await page.waitForTimeout(1000)
  await expect(error).toBeVisible()
  await giveCode(page, CODE)
  await expect(button(page, 'CLEAR USER DATA')).toBeVisible()

  // The query cache and the events are stored within a second.
  await page.waitForTimeout(1500)
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage }))).not.toContain(CODE)
  expect(JSON.stringify(await service.log())).not.toContain(CODE)
  await press(page, 'Storage')
  await expect(page.getByText('devMenuPassword: ••••')).toBeVisible()

  await page.goto('/')
  await holdLogo(page)
  await expect(button(page, 'CLEAR USER DATA')).toBeVisible()
  await press(page, 'Clear Rewards')
  await expect.poll(async () => (await service.requestsTo('v1.reward.clearRewards'))[0]?.status).toBe(200)
})

test('a forced variant outlives a restart, until all are reset', async ({ page }) => {
  const puzzle = button(page, 'Daily Puzzle')
  await enterMenu(page)
  await press(page, 'Unleash')
  await page.getByPlaceholder('Type to filter...').fill('PUZZLE')
  await expect(button(page, 'EmailFunnel')).toHaveCount(0)
  await press(page, 'DailyPuzzle')
  await page.getByRole('checkbox', { name: 'with_puzzle' }).click()
  await restart(page)
  await page.goto('/more')
  await expect(puzzle).toBeVisible()

  await holdLogo(page)
  await press(page, 'Unleash')
  await press(page, 'Reset All Overrides')
  await restart(page)
  await page.goto('/more')
  await expect(button(page, 'Language')).toBeVisible()
  await page.waitForTimeout(1000)
  await expect(puzzle).toHaveCount(0)
})

test('another service answers from the next start on, and the first one again after a reset', async ({
  page,
  service,
}) => {
  const other = await startLocalService({ authEmulator: service.url })
  const askedHere = async () => (await service.requestsTo('v4.discovery.shelves')).length
  const askedThere = async () => (await other.requestsTo('v4.discovery.shelves')).length
  const openServers = async () => {
    await press(page, 'Developer & QA')
    await press(page, 'Orvane Server')
    await expect(page.getByRole('img', { name: 'Good' })).toBeVisible()
  }
  try {
    await enterMenu(page)
    await openServers()
    await page.getByPlaceholder('Orvane URL (including https://)').fill(other.url)
    await press(page, 'Update')
    await expect(page.getByText('Restart the app!')).toBeVisible()
    expect(await askedThere()).toBe(0)
    await restart(page)
    await expect.poll(askedThere).toBeGreaterThan(0)
    const before = await askedHere()

    await holdLogo(page)
    await openServers()
    await expect(page.getByText(`Current: ${other.url}`)).toBeVisible()
    expect(await askedHere()).toBe(before)
    await page.getByRole('button', { name: 'Reset' }).first().click()
    await restart(page)
    await expect.poll(askedHere).toBeGreaterThan(before)
  } finally {
    await other.close()
  }
})

test('a tester becomes another viewer and comes back, and signs out like everybody afterwards', async ({
  page,
  service,
}) => {
  const warning = dialog(page, 'ATTENTION')
  const stranger = await findStranger(page, service)
  const own = await signUp(page, 'anna@example.com')
  await enterMenu(page)
  await press(page, 'Developer & QA')

  await switchTo(page, 'nobody')
  await page.waitForTimeout(500)
  expect(await readUserId(page)).toBe(own)
  await switchTo(page, stranger)
  await press(page, 'I will treat my powers with respect')
  await warning.getByRole('button', { name: 'Dismiss' }).click()
  expect(await readUserId(page)).toBe(stranger)
  await page.goBack()
  await press(page, 'Restore UserId')
  await press(page, 'I will treat my powers with respect')
  await restart(page)
  expect(await readUserId(page)).toBe(own)

  await holdLogo(page)
  await press(page, 'Developer & QA')
  await switchTo(page, stranger)
  await press(page, 'I will treat my powers with respect')
  await restart(page)
  expect(await readUserId(page)).toBe(stranger)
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
  expect(await readUserId(page)).not.toBe(stranger)
})

test('a tester brings the consent service where it is off, and takes a decision back', async ({ page }) => {
  const accept = button(page, 'Accept All')
  await enterMenu(page)
  await press(page, 'Developer & QA')
  await page.getByRole('switch', { name: 'OneTrust feature flag enabled' }).click()
  await expect(page.getByText('Restart the app!')).toBeVisible()
  await page.reload()
  await accept.click()
  await expect(accept).toHaveCount(0)

  await holdLogo(page)
  await press(page, 'Developer & QA')
  await press(page, 'Reset User Consent')
  await page.reload()
  await expect(accept).toBeVisible()
})

test('cleared user data leave a new viewer, and the way into the menu', async ({ page }) => {
  await enterMenu(page)
  const userId = await readUserId(page)
  await press(page, 'CLEAR USER DATA')
  await dialog(page, 'User data cleared!').getByRole('button', { name: 'OK' }).click()
  expect(await readUserId(page)).not.toBe(userId)
  await press(page, 'Storage')
  await expect(page.getByText('devMenuPassword: ••••')).toBeVisible()
  await expect(page.getByText('didCompleteOnboarding: –')).toBeVisible()
})

test('a series goes on in the branch that a tester has chosen', async ({ page }) => {
  /** Gives the name of the branch whose episodes the player gets. */
  async function openSeries() {
    const answer = page.waitForResponse(/v4\/series\/\d+\/playlist/)
    await page.goto('/playlist?slug=seven_days_before_you_qnv&episodeNumber=1')
    const { branchData } = await (await answer).json()
    await expectPlaying(page, 'episode-01')
    return branchData.name
  }

  await enterMenu(page)
  const first = await openSeries()
  const other = first === 'original' ? 'she-stays' : 'original'
  await page.goto('/')
  await holdLogo(page)
  await press(page, 'Content Branches / SI Tests')
  await press(page, `${first} Seven Days Before You`)
  await page.getByRole('checkbox', { name: other }).click()
  await expect(button(page, `${other} Seven Days Before You`)).toBeVisible()
  expect(await openSeries()).toBe(other)
})
