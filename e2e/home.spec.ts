import type { Page } from '@playwright/test'
import { expect, openHome, playButton, test } from './app'
import { createFinger } from './finger'

/** Also of a shelf beneath a sheet. */
const topOf = (page: Page, title: string) =>
  page
    .getByRole('heading', { name: title, exact: true, includeHidden: true })
    .evaluate((heading) => heading.getBoundingClientRect().top)

test('a pull refreshes home, a swipe along a row does not, however it drifts', async ({ page, service }) => {
  await openHome(page)
  await expect(page.getByRole('heading', { name: 'Trending now' })).toBeVisible()
  const { drag } = await createFinger(page)
  const y = (await topOf(page, 'Trending now')) + 120
  const requests = async () => (await service.requestsTo('v4.discovery.shelves')).length
  const before = await requests()
  await drag({ x: 300, y }, { x: 100, y: y + 60 })
  await page.waitForTimeout(1000)
  expect(await requests()).toBe(before)
  await drag({ x: 300, y }, { x: 315, y: y + 200 })
  await expect.poll(requests).toBe(before + 1)
})

test('home stays in its place when the first series begins', async ({ page }) => {
  await openHome(page)
  const shelf = page.getByRole('heading', { name: 'Billionaire hearts', exact: true }).locator('..')
  await shelf.getByRole('button').first().click()
  await expect(page).toHaveURL(/summary/)
  const before = await topOf(page, 'Billionaire hearts')
  expect(before).toBeLessThan(700)

  await playButton(page).click()
  await expect(page).toHaveURL(/playlist/)
  await expect(page.getByRole('heading', { name: 'Continue Watching', includeHidden: true })).toBeAttached()
  await page.goBack()
  await expect(shelf).toBeVisible()
  expect(await topOf(page, 'Billionaire hearts')).toBe(before)
})

test('pictures that the line has lost come back', async ({ page }) => {
  let isLost = true
  await page.route('**/*.webp*', (route) => (isLost ? route.abort() : route.continue()))
  await openHome(page)
  const cover = page
    .getByRole('button', { name: 'Moonbound', exact: true })
    .last()
    .locator('img[src*="webp"]')
  await expect(page.getByRole('heading', { name: 'Trending now' })).toBeVisible()
  await expect(cover).toHaveCount(0)
  isLost = false
  await expect.poll(() => cover.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
})

test('a long summary scrolls in its sheet', async ({ page }) => {
  await page.route('**/v4/discovery/shelves*', async (route) => {
    const response = await route.fetch()
    const summary = `"summary":"${'They had agreed on everything but the end. '.repeat(80)}Then it came."`
    const body = (await response.text()).replaceAll(/"summary":"(?:[^"\\]|\\.)*"/g, summary)
    await route.fulfill({ response, body })
  })
  await openHome(page)
  await page.getByRole('button', { name: 'Moonbound', exact: true }).last().click()
  const play = playButton(page)
  await expect(play).toBeInViewport({ ratio: 1 })
  const sheet = page.getByRole('dialog')
  await expect(sheet.getByRole('heading', { name: 'Moonbound' })).toBeInViewport({ ratio: 1 })
  const end = sheet.getByText('Then it came.')
  await end.hover()
  await page.mouse.wheel(0, 5000)
  await expect.poll(async () => end.evaluate((text) => text.getBoundingClientRect().bottom)).toBeLessThan(844)
  await expect(play).toBeInViewport({ ratio: 1 })
})
