import type { Page } from '@playwright/test'
import { expect, openHome, test } from './helpers/app'
import type { LocalService } from './helpers/localService'

const field = (page: Page) => page.getByTestId('SearchBox__input-field')
const cover = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const readSearches = async (service: LocalService) =>
  (await service.log()).events.filter(({ name }) => name === 'search-triggered')

test('finds a series by a name, and suggests the whole catalogue if there is no match', async ({
  page,
  service,
}) => {
  await openHome(page, '/search')
  await expect(cover(page, 'Moonbound')).toBeVisible()
  await expect(field(page)).toBeFocused()

  await field(page).pressSequentially(' Elodie Marsh', { delay: 40 })
  await expect(cover(page, 'Moonbound')).toHaveCount(0)
  await expect(cover(page, 'The Wrong Groom')).toBeVisible()
  await expect.poll(async () => JSON.stringify(await readSearches(service))).toContain('" Elodie Marsh"')
  // The app only searches when the viewer stops typing. A busy machine can cause a few more searches.
  expect((await readSearches(service)).length).toBeLessThan(5)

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

test('loads the catalogue in the viewer’s language', async ({ page, service }) => {
  await openHome(page, '/search')
  await expect(cover(page, 'Moonbound')).toBeVisible()
  await page.getByRole('tab', { name: 'More' }).click()
  await page.getByRole('button', { name: 'Language' }).click()
  await page.getByRole('radio', { name: 'Deutsch' }).click()
  await page.getByRole('button', { name: 'Save' }).click()
  await page.getByRole('tab', { name: 'Suche' }).click()
  await expect(cover(page, 'Ja-Wort für meinen Feind')).toBeVisible()
  const languages = (await service.requestsTo('v2.search.prefetchData')).map(
    ({ headers }) => headers.language,
  )
  expect(languages).toEqual(['en', 'de'])
})

test('searches for text that was typed before the catalogue was loaded', async ({ page, service }) => {
  await service.planResponse({ route: 'v2.search.prefetchData', delayMs: 3000 })
  await openHome(page, '/search')
  await field(page).fill('moonbound')
  await expect(cover(page, 'Moonbound')).toBeVisible()
  await expect(cover(page, 'Vows for My Enemy')).toHaveCount(0)
  await expect(field(page)).toHaveValue('moonbound')
})
