import { expect, openHome, tabBar, test } from './helpers/app'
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

test('opens the page of a reward in the same tab if the browser blocks a new one', async ({ page }) => {
  // Chromium blocks tabs that open more than five seconds after a tap. Playwright's assertions also count as taps.
  await page.route('**/v1/rewards/claim', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 6000))
    await route.continue()
  })
  await openHome(page, '/rewards')
  await page.getByRole('button', { name: 'Follow' }).first().click()
  await page.waitForURL(/instagram$/)
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Claimed' })).toBeDisabled()
  await expect(tabBar(page)).toBeVisible()
})
