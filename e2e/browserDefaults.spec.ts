import { continueWatching, expect, ignoreNotificationPrompt, openHome, tabBar, test } from './helpers/app'
import { expectStarted, unlockButton } from './helpers/episodes'
import { createFinger } from './helpers/finger'
import config from './playwright.config'

// Playwright turns off two features that all viewers have: the blocker of pop-ups, and the cache that "Back" uses.
test.use({
  launchOptions: {
    ...config.use?.launchOptions,
    ignoreDefaultArgs: ['--disable-popup-blocking', '--disable-back-forward-cache'],
  },
})

test('shows a language that the viewer has chosen on a later page', async ({ page }) => {
  await openHome(page, '/search')
  await expect(page.getByRole('heading', { name: 'Search' })).toBeVisible()
  await page.goto('/more/language')
  await page.getByRole('radio', { name: 'Deutsch' }).click()
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('Support kontaktieren')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/search$/)
  await expect(page.getByRole('heading', { name: 'Suchen' })).toBeVisible()
})

test('does not restart after "Back" from another website', async ({ page, service }) => {
  await openHome(page, '/search')
  await expect(page.getByRole('heading', { name: 'Search' })).toBeVisible()
  const launchedAt = await page.evaluate(() => performance.timeOrigin)
  await page.goto(`${service.url.replace('localhost', '127.0.0.1')}/test/log`)
  await page.goBack({ waitUntil: 'commit' })
  await expect(page.getByRole('heading', { name: 'Search' })).toBeVisible()
  expect(await page.evaluate(() => performance.timeOrigin)).toBe(launchedAt)
})

test('opens the page of a reward in the same tab if the browser blocks a new one', async ({ page }) => {
  // Chromium blocks tabs that open more than five seconds after a tap. Playwright's assertions also count as taps.
  await page.route('**/v1/rewards/claim', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 6000))
    await route.continue()
  })
  await openHome(page, '/rewards')
  await page.getByRole('button', { name: 'Follow' }).first().click()
  await page.waitForURL(/instagram$/)
  await page.goBack({ waitUntil: 'commit' })
  await expect(page.getByRole('button', { name: 'Claimed' })).toBeDisabled()
  await expect(tabBar(page)).toBeVisible()
})

test('watches from the first run to the first unlocked episode', async ({ page, service }) => {
  await ignoreNotificationPrompt(page)
  await page.goto('/')
  await page.getByText('Get Started', { exact: true }).click()
  await page.getByText('Fake Dating', { exact: true }).click()
  await page.waitForURL(/\/playlist/)
  await expectStarted(service, 1)
  const { swipe } = await createFinger(page)
  for (const number of [2, 3]) {
    await swipe(600, 200)
    await expectStarted(service, number)
  }
  await swipe(600, 200)
  await expect(unlockButton(page)).toBeVisible()

  // Three rewards pay for the episode. Each opens a page in a new tab.
  await page.goBack()
  await page.getByRole('tab', { name: 'Rewards' }).click()
  for (const claimed of [1, 2, 3]) {
    const popup = page.waitForEvent('popup')
    await page.getByRole('button', { name: 'Follow' }).first().click()
    await (await popup).close()
    await expect(page.getByRole('button', { name: 'Claimed' })).toHaveCount(claimed)
  }
  await page.getByRole('tab', { name: 'Home' }).click()
  await continueWatching(page).first().click()
  await unlockButton(page).click()
  await expectStarted(service, 4)
})
