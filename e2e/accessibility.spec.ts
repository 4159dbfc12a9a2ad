import AxeBuilder from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import { expect, openHome, readUserId, test } from './helpers/app'
import { expectPlaying, readPlayingClip } from './helpers/clips'
import { countUnlocks, expectStarted, noCountdown } from './helpers/episodes'
import { openScreen, screens } from './helpers/screens'

for (const screen of screens) {
  test(`has no serious accessibility problem: ${screen.name}`, async ({ page, service }) => {
    // Text that is fading in or out would fail the contrast check.
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await openScreen(page, service, screen)
    await page.addStyleTag({ content: '* { transition: none !important }' })
    const { violations } = await new AxeBuilder({ page }).analyze()
    const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
    expect(serious.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n')}`)).toEqual([])
  })
}

/** Presses the Tab key until the button or slider with this name has the focus. */
async function tabTo(page: Page, name: string | RegExp) {
  const target = page
    .locator(':focus')
    .and(page.getByRole('button', { name }).or(page.getByRole('slider', { name })))
  for (let presses = 0; presses < 40; presses++) {
    if ((await target.count()) > 0) return
    await page.keyboard.press('Tab')
  }
  throw new Error(`The Tab key doesn't reach ${name}`)
}

test('can open, play, pause, seek, switch and unlock episodes with the keyboard alone', async ({
  page,
  service,
}) => {
  await service.setFlags(noCountdown)
  await openHome(page)
  await expect(page.getByRole('button', { name: 'The Wrong Groom' }).first()).toBeVisible()
  await service.grant(await readUserId(page), { coins: 30 })

  await tabTo(page, 'The Wrong Groom')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog', { name: 'The Wrong Groom' })).toBeVisible()
  await tabTo(page, 'Play')
  await page.keyboard.press('Enter')
  await expectPlaying(page, 'trailer')

  await tabTo(page, 'Pause')
  await page.keyboard.press('Enter')
  await expect.poll(async () => (await readPlayingClip(page)).name).toBeUndefined()
  await tabTo(page, 'Playback position')
  const slider = page.getByRole('slider')
  const before = Number(await slider.getAttribute('aria-valuenow'))
  await page.keyboard.press('ArrowRight')
  await expect
    .poll(async () => Number(await slider.getAttribute('aria-valuenow')))
    .toBeGreaterThan(before + 20)

  for (const episode of ['episode-01', 'episode-02', 'episode-03']) {
    await page.keyboard.press('PageDown')
    await expectPlaying(page, episode)
  }
  await page.keyboard.press('PageDown')
  await expect(page.getByRole('status')).toHaveText('Episode 4, Locked. Unlock Now')
  await tabTo(page, 'Unlock Now')
  await page.keyboard.press('Enter')
  await expectStarted(service, 4)
  expect(await countUnlocks(service)).toBe(1)
})
