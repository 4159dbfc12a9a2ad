import { expect, openHome, test } from './helpers/app'
import config from './playwright.config'

// Playwright turns off the cache that "Back" uses.
test.use({
  launchOptions: {
    ...config.use?.launchOptions,
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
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
