import type { Page } from '@playwright/test'
import { expect, homeShelf, openHome, playButton, test } from './helpers/app'

const field = (page: Page) => page.getByTestId('SearchBox__input-field')
const cover = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

test('restores scroll position, search text and screens, even after a reload', async ({ page }) => {
  await openHome(page, '/search')
  const lastRow = cover(page, 'The Christmas Boyfriend')
  await expect(lastRow).toBeAttached()
  await expect(lastRow).not.toBeInViewport()
  await lastRow.click()
  await expect(page).toHaveURL(/summary/)
  await page.goBack()
  await expect(page).toHaveURL(/search$/)
  await expect(lastRow).toBeInViewport()
  await lastRow.click()
  await expect(page).toHaveURL(/summary/)
  await page.reload()
  await expect(page.getByRole('heading', { name: 'The Christmas Boyfriend' })).toBeVisible()
  await page.goBack()
  await expect(lastRow).toBeInViewport()

  const expectSearch = async () => {
    await expect(page).toHaveURL(/search$/)
    await expect(field(page)).toHaveValue('groom')
    await expect(cover(page, 'The Wrong Groom')).toBeVisible()
    await expect(cover(page, 'Moonbound')).toHaveCount(0)
  }
  await field(page).fill('groom')
  await expectSearch()
  await cover(page, 'The Wrong Groom').click()
  await expect(page).toHaveURL(/summary/)
  await page.reload()
  await expect(page.getByRole('heading', { name: 'The Wrong Groom' })).toBeVisible()
  await page.goBack()
  await expectSearch()

  await page.getByRole('tab', { name: 'More' }).click()
  await page.getByRole('button', { name: 'Legal' }).click()
  await expect(page).toHaveURL(/more\/legal$/)
  await page.reload()
  await expect(page.getByRole('heading', { name: 'Legal' })).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/more$/)
  await page.getByRole('button', { name: 'Language' }).click()
  await expect(page).toHaveURL(/more\/language$/)
  await page.goBack()
  await expect(page).toHaveURL(/more$/)
  await expect(page.getByRole('button', { name: 'Language' })).toBeVisible()
  await page.goBack()
  await expectSearch()
  await page.goBack()
  await expect(page).toHaveURL('about:blank')
})

test('opens the home screen after a series sheet that a link has opened', async ({ page }) => {
  await openHome(page, '/summary?seriesId=1')
  await playButton(page).click()
  await expect(page).toHaveURL(/playlist/)
  await page.goBack()
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await expect(homeShelf(page)).toBeVisible()
})

test('opens the home screen after a shelf that a link has opened', async ({ page }) => {
  await openHome(page, '/shelves?slug=billionaire-hearts')
  const title = page.getByRole('heading', { name: 'Billionaire hearts' })
  await expect(title).toBeVisible()
  const first = cover(page, 'Signed by the Billionaire')
  const width = async () => (await first.boundingBox())?.width
  expect(await width()).toBeCloseTo((390 - 52) / 3, 0)
  await page.setViewportSize({ width: 600, height: 844 })
  await expect.poll(width).toBeCloseTo((600 - 52) / 3, 0)

  await page.getByTestId('shelf-back').click()
  await expect(homeShelf(page)).toBeVisible()
  expect(new URL(page.url()).pathname).toBe('/')

  const shelf = '**/v4/discovery/shelf?*'
  await page.route(shelf, (route) => route.fulfill({ status: 500, body: 'No' }))
  await page.goto('/shelves?slug=first-loves')
  await expect(page.getByText('There was a problem loading this shelf')).toBeVisible()
  // The screen repeats the failed request automatically.
  await page.unroute(shelf)
  await expect(page.getByRole('heading', { name: 'First loves' })).toBeVisible()
})
