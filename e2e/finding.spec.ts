import type { Page } from '@playwright/test'
import { expect, openHome, playButton, test } from './app'
import type { LocalService } from './localService'

const field = (page: Page) => page.getByTestId('SearchBox__input-field')
const cover = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const searches = async (service: LocalService) =>
  (await service.log()).events.filter(({ name }) => name === 'search-triggered')

test('a name typed quickly finds its series, nonsense leads back to all of them', async ({
  page,
  service,
}) => {
  await openHome(page, '/search')
  await expect(cover(page, 'Moonbound')).toBeVisible()
  await expect(field(page)).toBeFocused()

  await field(page).pressSequentially(' Elodie Marsh', { delay: 40 })
  await expect(cover(page, 'Moonbound')).toHaveCount(0)
  await expect(cover(page, 'The Wrong Groom')).toBeVisible()
  await expect.poll(async () => JSON.stringify(await searches(service))).toContain('" Elodie Marsh"')
  // A busy machine types with a pause here and there, but no letter is a search of its own.
  expect((await searches(service)).length).toBeLessThan(5)

  await page.getByTestId('SearchBox__clear-input-field').click()
  await expect(field(page)).toHaveValue('')
  await expect(field(page)).toBeFocused()
  await expect(cover(page, 'Moonbound')).toBeVisible()

  await field(page).fill('zzqx')
  await expect(page.getByText('No shows found. Try these instead!')).toBeVisible()
  await expect(cover(page, 'Moonbound')).toBeVisible()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect(page.getByText('No shows found')).toHaveCount(0)
  await expect(field(page)).not.toBeFocused()

  await cover(page, 'Moonbound').click()
  await expect(page).toHaveURL(/summary/)
})

test('the browser’s way back leads to where the viewer was, also after a reload', async ({ page }) => {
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

test('a sheet that a link has opened gives way to home, also when its series was played first', async ({
  page,
}) => {
  await openHome(page, '/summary?seriesId=1')
  await playButton(page).click()
  await expect(page).toHaveURL(/playlist/)
  await page.goBack()
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await expect(page.getByRole('heading', { name: 'Trending now' })).toBeVisible()
})

test('the search speaks the viewer’s language', async ({ page, service }) => {
  await openHome(page, '/search')
  await expect(cover(page, 'Moonbound')).toBeVisible()
  await page.getByRole('tab', { name: 'More' }).click()
  await page.getByRole('button', { name: 'Language' }).click()
  await page.getByRole('radio', { name: 'Deutsch' }).click()
  await page.getByRole('button', { name: 'Save' }).click()
  await page.getByRole('tab', { name: 'Suche' }).click()
  await expect(cover(page, 'Ja-Wort für meinen Feind')).toBeVisible()
  const asked = (await service.requestsTo('v2.search.prefetchData')).map(({ headers }) => headers.language)
  expect(asked).toEqual(['en', 'de'])
})

test('what is typed before the catalogue has come is searched for when it has', async ({ page, service }) => {
  await service.planAnswer({ route: 'v2.search.prefetchData', delayMs: 3000 })
  await openHome(page, '/search')
  await field(page).fill('moonbound')
  await expect(cover(page, 'Moonbound')).toBeVisible()
  await expect(cover(page, 'Vows for My Enemy')).toHaveCount(0)
  await expect(field(page)).toHaveValue('moonbound')
})

test('a link shows its shelf, and the way back leads home', async ({ page, service }) => {
  await openHome(page, '/shelves?slug=billionaire-hearts')
  const title = page.getByRole('heading', { name: 'Billionaire hearts' })
  await expect(title).toBeVisible()
  const first = cover(page, 'Signed by the Billionaire')
  const width = async () => (await first.boundingBox())?.width
  expect(await width()).toBeCloseTo((390 - 52) / 3, 0)
  await page.setViewportSize({ width: 600, height: 844 })
  await expect.poll(width).toBeCloseTo((600 - 52) / 3, 0)

  await page.getByTestId('shelf-back').click()
  await expect(page.getByRole('heading', { name: 'Trending now' })).toBeVisible()
  expect(new URL(page.url()).pathname).toBe('/')

  await service.planAnswer({ route: 'v4.discovery.shelf', status: 500, body: 'No' })
  await page.goto('/shelves?slug=first-loves')
  await expect(page.getByText('There was a problem loading this shelf')).toBeVisible()
  // It comes back by itself.
  await expect(page.getByRole('heading', { name: 'First loves' })).toBeVisible()
})
