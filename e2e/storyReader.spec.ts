import type { Page } from '@playwright/test'
import { expect, homeShelf, openHome, test } from './helpers/app'

/** A page whose buttons post the same messages as the pages of the reading site. */
const storyPage = `<body style="margin:0;background:#fff">${['next', 'close', 'nonsense']
  .map(
    (action) =>
      `<button onclick="parent.postMessage('{&quot;action&quot;:&quot;${action}&quot;}', '*')">${action}</button>`,
  )
  .join(
    '',
  )}<button onclick="parent.postMessage('{', '*')">malformed</button><a href="https://elsewhere.example/">away</a>`

async function openStory(page: Page, query: string) {
  const pages: string[] = []
  const downloads: string[] = []
  await page.route(/\/reader\/en\/|elsewhere\.example/, (route) => {
    pages.push(route.request().url())
    const { host } = new URL(route.request().url())
    return route.fulfill({ contentType: 'text/html', body: `${storyPage}<p>${host}</p>` })
  })
  await page.context().route('**/reader/download-morvela?*', (route) => {
    downloads.push(route.request().url())
    return route.fulfill({ body: 'Download' })
  })
  await openHome(page, `/morvela-reader?${query}`)
  const frame = page.frameLocator('iframe')
  const press = (name: string) => frame.getByRole('button', { name }).click()
  await expect(frame.getByRole('button', { name: 'next' })).toBeVisible()
  return { pages, downloads, frame, press }
}

test('shows the free episodes of a story, then offers the reading app', async ({ page, baseURL }) => {
  const { pages, downloads, press } = await openStory(page, 'seriesId=42')
  for (const [episode, isLast] of [
    [1, false],
    [2, true],
  ]) {
    await press('next')
    await expect
      .poll(() => pages.at(-1))
      .toBe(`${baseURL}/reader/en/u/qnv-reader/42/${episode}?top=0&isLastEpisode=${isLast}`)
  }
  await press('next')
  await expect.poll(() => downloads).toHaveLength(1)
  const { pathname, searchParams } = new URL(downloads[0] ?? '')
  expect([pathname, searchParams.get('episodeId')]).toEqual(['/reader/download-morvela', '2'])
  expect(pages).toHaveLength(3)

  await press('nonsense')
  await press('malformed')
  await press('close')
  await expect(homeShelf(page)).toBeVisible()
})

test('opens no other page of the reading site, and ignores messages from other sites', async ({
  page,
  baseURL,
}) => {
  const { pages, frame, press } = await openStory(page, `seriesId=${encodeURIComponent('../../admin?x=')}`)
  expect(pages).toEqual([
    `${baseURL}/reader/en/u/qnv-reader/..%2F..%2Fadmin%3Fx%3D/0?top=0&isLastEpisode=false`,
  ])
  await frame.getByRole('link', { name: 'away' }).click()
  // Wait for the text of the new page, because both pages have the same buttons.
  await expect(frame.getByText('elsewhere.example')).toBeVisible()
  expect(pages).toHaveLength(2)
  await press('next')
  await press('close')
  await page.waitForTimeout(500)
  expect(pages).toHaveLength(2)
  await expect(page).toHaveURL(/morvela-reader/)
})

test('can be closed while the reading site does not respond', async ({ page }) => {
  await page.route(/\/reader\/en\//, () => {})
  await openHome(page, '/morvela-reader?seriesId=42')
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await expect(homeShelf(page)).toBeVisible()
})

test('shows an error for a link without a story', async ({ page }) => {
  await openHome(page, '/morvela-reader')
  await expect(page.getByText('seriesId is required')).toBeVisible()
})
