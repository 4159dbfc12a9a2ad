import { expect, expectTouchable, homeShelf, openHome, test } from './helpers/app'
import { clipInView, expectPlaying } from './helpers/clips'
import { openEpisode } from './helpers/episodes'

test('lets taps through the watermark, and accepts taps close to a small button', async ({
  page,
  service,
}) => {
  await service.setFlags({
    testVideoWatermark: { variant: 'with_watermark', payload: { watermarkEnabled: true } },
  })
  await openHome(page)
  await openEpisode(page, 1)
  await expectPlaying(page, 'episode-01')
  const watermark = page.locator('[data-testid="watermark"]:not([inert] *)')
  await expect(watermark).toHaveCSS('opacity', '0.5')
  const box = await watermark.boundingBox()
  expect(box).toEqual({ x: 390 - 28 - 80, y: 40 + 80, width: 80, height: 40 })

  await page.touchscreen.tap(390 - 28 - 40, 40 + 80 + 20)
  await expect(clipInView(page)).toHaveAccessibleName('Play')

  const back = await page.getByTestId('player-back').and(page.locator(':not([inert] *)')).boundingBox()
  if (!back) throw new Error('There is no back button')
  await page.touchscreen.tap(back.x + back.width + 6, back.y + back.height / 2)
  await expect(homeShelf(page)).toBeVisible()
})

test.describe('on a phone by Samsung', () => {
  test.use({
    userAgent:
      'Mozilla/5.0 (Linux; Android 14; SM-S921B) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Mobile Safari/537.36',
  })

  test('explains how to watch on a television, and reports each closing once', async ({ page, service }) => {
    await openHome(page)
    await openEpisode(page, 1)
    await expectPlaying(page, 'episode-01')
    const sheet = page.getByRole('dialog', { name: 'Watch on Your SmartTV' })
    const open = async () => {
      await expectTouchable(page)
      await page.getByTestId('player-screencast').click()
      await expect(sheet).toBeVisible()
    }
    // Pause the clip, so that the controls stay visible.
    await clipInView(page).click()
    await open()
    await sheet.getByRole('button', { name: 'Got it!' }).click()
    await expect(sheet).toBeHidden()
    await open()
    await page.keyboard.press('Escape')
    await expect(sheet).toBeHidden()

    const closings = async () =>
      (await service.log()).events
        .filter(({ name }) => name === 'player-screencast_instructions-closed')
        .map(({ payload }) => payload.action)
    await expect.poll(closings).toEqual(['button', 'backdrop'])
  })
})
