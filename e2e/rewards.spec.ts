import type { Page } from '@playwright/test'
import { expect, leaveAndReturn, openHome, readUserId, tabBar, test } from './helpers/app'
import { openEpisode, openLockedEpisode, unlockButton } from './helpers/episodes'

const claimRoute = 'v1.reward.claimReward'
const dialog = (page: Page) => page.getByRole('dialog')
const amount = (page: Page, value: number) => page.getByText(String(value), { exact: true })
const claimedButton = (page: Page) => page.getByRole('button', { name: 'Claimed' })

/** Presses the first "Follow" button. Returns the address of the page that opens. */
async function follow(page: Page) {
  const popup = page.waitForEvent('popup')
  await page.getByRole('button', { name: 'Follow' }).first().click()
  const url = (await popup).url()
  // Chromium draws a tab in the background only once a second, which delays each click.
  await page.bringToFront()
  return url
}

test('opens the page of a claimed reward, and thanks once when the viewer returns', async ({
  page,
  service,
}) => {
  await openHome(page, '/rewards')
  await page.getByRole('button', { name: 'Follow' }).first().waitFor()
  // If this text appeared later than the rewards, it would move them while the viewer taps.
  expect(await page.getByText('Sign in and verify your email').isVisible()).toBe(true)
  expect(await follow(page)).toMatch(/instagram$/)
  await leaveAndReturn(page)
  await expect(dialog(page)).toContainText('Thank you!')
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(dialog(page)).toHaveCount(0)
  await expect(claimedButton(page)).toBeDisabled()
  await expect(amount(page, 10)).toBeVisible()

  // Coins from another phone appear when the viewer returns to the app, without a dialog.
  await service.grant(await readUserId(page), { coins: 7 })
  await leaveAndReturn(page)
  await expect(amount(page, 17)).toBeVisible()
  await expect(dialog(page)).toHaveCount(0)
})

for (const hasResponse of [true, false]) {
  test(`${hasResponse ? 'opens the page' : 'shows an error'} without thanks if the claim ${hasResponse ? 'fails' : 'gets no response'}`, async ({
    page,
    service,
  }) => {
    if (hasResponse) await service.planResponse({ route: claimRoute, status: 500 })
    else await page.route('**/v1/rewards/claim', (route) => route.abort())
    await openHome(page, '/rewards')
    if (hasResponse) expect(await follow(page)).toMatch(/instagram$/)
    else {
      await page.getByRole('button', { name: 'Follow' }).first().click()
      await expect(dialog(page)).toContainText('Something went wrong')
      await dialog(page).getByRole('button', { name: 'OK' }).click()
      expect(page.context().pages()).toHaveLength(1)
    }
    await leaveAndReturn(page)
    await expect.poll(() => service.requestsTo('v1.reward.getRewards')).not.toHaveLength(1)
    await page.waitForTimeout(500)
    await expect(dialog(page)).toHaveCount(0)
    await expect(claimedButton(page)).toHaveCount(0)
    await expect.poll(() => service.eventNames()).toContain('reward-claim-start')
    expect(await service.eventNames()).not.toContain('reward-claim-success')
  })
}

test('keeps the last balance while the service fails, and reloads automatically', async ({
  page,
  service,
}) => {
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  await service.grant(await readUserId(page), { coins: 321 })
  await page.goto('/rewards')
  await expect(amount(page, 321)).toBeVisible()
  await expect(tabBar(page)).toContainText('For You')

  // Let each request fail only twice, because each failure doubles the delay before the next attempt.
  for (const route of ['v2.profile.wallet', 'v1.reward.getRewards']) {
    await service.planResponse({ route, status: 500, times: 2 })
  }
  await service.grant(await readUserId(page), { coins: 100 })
  await page.route('**/api/frontend**', (route) => route.abort())
  await page.reload()
  await expect(amount(page, 321)).toBeVisible()
  // The "For You" tab depends on a flag. The app uses the stored flag, so that the tab doesn't appear late.
  await expect(tabBar(page)).toContainText('For You')
  await expect(amount(page, 421)).toBeVisible()
  await expect(page.getByText('Follow us on Instagram')).toBeVisible()
})

test('pays the coins of a gift link once', async ({ page }) => {
  await openHome(page, '/claim-reward?id=welcome-gift')
  await expect(page.getByText('Congratulations!')).toBeVisible()
  await page.reload()
  await expect(page.getByText('Invalid promo code')).toBeVisible()
  await page.goto('/claim-reward?id=welcome-gift')
  await expect(page.getByText('Invalid promo code')).toBeVisible()
  await page.getByRole('button', { name: 'OK' }).click()
  await tabBar(page).getByText('Rewards').click()
  await expect(amount(page, 25)).toBeVisible()

  await page.goto('/claim-reward?id=no-such-gift')
  await expect(tabBar(page)).toBeVisible()
})

test('resets an auto-unlock switch if the service refuses the change, and leaves the others on', async ({
  page,
  service,
}) => {
  await service.setFlags({ testWaitTimer: null })
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  await service.grant(await readUserId(page), { coins: 500 })
  const open = (slug: string, episode: number) => page.goto(`/playlist?slug=${slug}&episodeNumber=${episode}`)
  for (const [index, slug] of ['the_wrong_groom_qnv', 'mrs_hale_for_thirty_days_qnv'].entries()) {
    await open(slug, 1)
    await expect
      .poll(
        async () =>
          new Set((await service.requestsTo('v3.series.progress.update')).map(({ path }) => path)).size,
      )
      .toBe(index + 1)
  }

  await page.goto('/more/series-auto-unlock')
  const autoUnlock = (name: string) => page.getByRole('switch', { name })
  await service.planResponse({ route: 'v1.series.updateAutoUnlock', status: 500, delayMs: 5000 })
  await autoUnlock('The Wrong Groom').click()
  await autoUnlock('Mrs Hale for Thirty Days').click()
  await expect(autoUnlock('The Wrong Groom')).toBeChecked()
  await expect(autoUnlock('The Wrong Groom')).not.toBeChecked()
  await expect(autoUnlock('Mrs Hale for Thirty Days')).toBeChecked()

  await openEpisode(page, 4)
  await expect(unlockButton(page)).toBeVisible()
  expect(await service.requestsTo('v5.series.episode.unlock')).toHaveLength(0)
  await open('mrs_hale_for_thirty_days_qnv', 4)
  await expect
    .poll(async () => (await service.requestsTo('v5.series.episode.unlock')).length)
    .toBeGreaterThan(0)
})

const languages = [
  {
    locale: 'en-US',
    empty: ['No transaction history yet', 'No rewards history yet', 'No episodes unlocked yet'],
    coins: /^\d+ Coins$/,
    bonus: ['20 Rewards', '0 left'],
    unlock: 'Unlock Now',
    episode: ['The Wrong Groom', 'Episode 4'],
  },
  {
    locale: 'de-DE',
    empty: ['Noch kein Zahlungsverlauf', 'Noch kein Verlauf', 'Noch keine Episoden freigeschaltet'],
    coins: /^\d+ Münzen$/,
    bonus: ['20 Belohnungen', '0 übrig'],
    unlock: 'Jetzt freischalten',
    episode: ['Der falsche Bräutigam', 'Episode 4'],
  },
]
for (const { locale, ...texts } of languages) {
  test.describe(locale, () => {
    test.use({ locale })
    test('lists transactions, rewards and unlocked episodes, newest first', async ({ page, service }) => {
      await service.setFlags({ testWaitTimer: null })
      const histories = ['transaction-history', 'bonus-history', 'episodes-unlocked']
      await openHome(page)
      await expect(page.getByRole('tablist').first()).toBeVisible()
      for (const [index, history] of histories.entries()) {
        await page.goto(`/more/${history}`)
        await expect(page.getByText(texts.empty[index] ?? '')).toBeVisible()
      }

      await service.grant(await readUserId(page), { bonus: 20 })
      for (const name of ['welcome-gift', 'follow-instagram']) {
        await page.goto(`/claim-reward?id=${name}`)
        await page.getByRole('button', { name: 'OK' }).waitFor()
      }
      await openEpisode(page, 4)
      await page.getByRole('button', { name: texts.unlock }).click()
      await expect.poll(() => service.requestsTo('v5.series.episode.unlock')).toHaveLength(1)

      await page.goto('/more/transaction-history')
      await expect(page.getByText(texts.coins)).toHaveText([/^10 /, /^25 /])
      await page.goto('/more/bonus-history')
      for (const text of texts.bonus) await expect(page.getByText(text)).toBeVisible()
      await page.goto('/more/episodes-unlocked')
      for (const text of [...texts.episode, '30'])
        await expect(page.getByText(text, { exact: true })).toBeVisible()
    })
  })
}

test('shows new coins after a restart, if the device clock was a day ahead before', async ({
  page,
  context,
  service,
}) => {
  await page.addInitScript(() => {
    const readTime = Date.now
    Date.now = () => readTime() + 86_400_000
  })
  const userId = await openLockedEpisode(page, service, { coins: 10 })
  await expect(amount(page, 10)).toBeVisible()
  await expect.poll(() => page.evaluate(() => JSON.stringify(localStorage))).toContain('v2.profile.wallet')
  await page.close()

  await service.grant(userId, { coins: 5 })
  const restarted = await context.newPage()
  await openEpisode(restarted, 4)
  await expect(amount(restarted, 15)).toBeVisible()
})
