import type { Page } from '@playwright/test'
import { backButton, continueWatching, expect, homeShelf, openHome, playButton, test } from './helpers/app'
import { expectPlaying, tapClip } from './helpers/clips'
import { createFinger } from './helpers/finger'

const topOf = (page: Page, title: string) =>
  page
    .getByRole('heading', { name: title, exact: true, includeHidden: true })
    .evaluate((heading) => heading.getBoundingClientRect().top)

const cover = (page: Page, title: string) => page.getByRole('button', { name: title, exact: true }).last()

test('shows the shelves of the service, and started series under "Continue Watching"', async ({ page }) => {
  const [response] = await Promise.all([page.waitForResponse('**/v4/discovery/shelves*'), openHome(page)])
  const shelves: { title: string; data: unknown[] }[] = (await response.json()).shelves
  const titles = shelves.filter(({ data }) => data.length > 0).map(({ title }) => title)
  expect(titles.length).toBeLessThan(shelves.length)
  await expect(page.getByRole('heading')).toHaveText([/./, ...titles])

  for (const title of ['Moonbound', 'The Wrong Groom']) {
    await cover(page, title).click()
    await expect(page).toHaveURL(/summary/)
    await playButton(page).click()
    await expectPlaying(page, 'trailer')
    await tapClip(page)
    await backButton(page).click()
    await expect(continueWatching(page).first()).toHaveAccessibleName(title)
  }
  await continueWatching(page).last().click()
  await expect(page).toHaveURL(/playlist.*moonbound/)
  await expectPlaying(page, 'trailer')
})

test('reloads automatically after a failure, and works without the flag service', async ({ page }) => {
  await page.route('**/api/frontend*', (route) => route.abort())
  const shelves = '**/v4/discovery/shelves*'
  await page.route(shelves, (route) => route.fulfill({ status: 500 }))
  await openHome(page)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await page.unroute(shelves)
  await expect(homeShelf(page)).toBeVisible()
})

test('refreshes when it is pulled down, but not when a row of covers is swiped', async ({
  page,
  service,
}) => {
  await openHome(page)
  await expect(homeShelf(page)).toBeVisible()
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

test('stops dragging a row of covers when the mouse is released outside the row', async ({ page }) => {
  await openHome(page)
  const firstCover = homeShelf(page).locator('..').getByRole('button').first()
  const readX = async () => (await firstCover.boundingBox())?.x ?? 0
  await expect(firstCover).toBeVisible()
  const before = await readX()
  const y = (await topOf(page, 'Trending now')) + 120
  await page.mouse.move(300, y)
  await page.mouse.down()
  await page.mouse.move(300, y + 200)
  await page.mouse.up()
  await page.mouse.move(300, y)
  await page.mouse.move(200, y)
  expect(await readX()).toBe(before)

  await page.mouse.down()
  await page.mouse.move(100, y)
  expect(await readX()).toBe(before - 100)
})

test('keeps the scroll position when "Continue Watching" appears above', async ({ page }) => {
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

test('loads images again after the connection was lost', async ({ page }) => {
  let isLost = true
  await page.route('**/*.webp*', (route) => (isLost ? route.abort() : route.continue()))
  await openHome(page)
  const cover = page
    .getByRole('button', { name: 'Moonbound', exact: true })
    .last()
    .locator('img[src*="webp"]')
  await expect(homeShelf(page)).toBeVisible()
  await expect(cover).toHaveCount(0)
  isLost = false
  await expect.poll(() => cover.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
})

test('scrolls a long summary within its sheet', async ({ page }) => {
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
