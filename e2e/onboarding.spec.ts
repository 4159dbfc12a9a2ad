import type { Page } from '@playwright/test'
import { expect, ignoreNotificationPrompt, tabBar, test } from './helpers/app'

const finalisations = 'v3.user.finalizeOnboarding'
const choose = (page: Page, text: string) => page.getByText(text, { exact: true }).click()

test('opens a series of the chosen genre, and is not shown again', async ({ page, service }) => {
  await page.goto('/')
  await choose(page, 'Get Started')
  await page.getByText('Fake Dating', { exact: true }).click({ trial: true })
  const chosenAt = Date.now()
  await choose(page, 'Fake Dating')
  // The app opens the first series of the chosen genre.
  await page.waitForURL(/\/playlist\?.*slug=boyfriend_by_contract_qnv/)
  expect(Date.now() - chosenAt).toBeGreaterThan(5500)
  await expect.poll(() => service.requestsTo(finalisations)).toHaveLength(1)
  // The app has also prefetched the shelves of the home screen, sorted by the chosen genre.
  await expect
    .poll(async () => (await service.requestsTo('v4.discovery.shelves')).map(({ path }) => path).join())
    .toContain('genreSelected=fakeDating')

  await page.goBack()
  await expect(tabBar(page)).toBeVisible()
  await page.goForward()
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await expect(tabBar(page)).toBeVisible()
  await page.reload()
  await expect(tabBar(page)).toBeVisible()
  await expect(page.getByText('Get Started')).toHaveCount(0)
  expect(await service.requestsTo(finalisations)).toHaveLength(1)
  await page.goBack()
  await expect(page).toHaveURL('about:blank')
})

test('opens the first series while the browser still asks for notifications', async ({ page, service }) => {
  await ignoreNotificationPrompt(page)
  await page.goto('/onboarding/genre-selection')
  await choose(page, 'Fake Dating')
  await expect.poll(() => service.eventNames()).toContain('native_notification_permission_popup-requested')
  await page.waitForURL(/\/playlist/)
})

test('plays the first series with sound in Safari, which allows sound for each clip separately', async ({
  page,
}) => {
  await page.addInitScript(() => {
    const allowed = new WeakSet<HTMLMediaElement>()
    const clips = HTMLMediaElement.prototype
    const muted = Object.getOwnPropertyDescriptor(clips, 'muted') as PropertyDescriptor
    Object.defineProperty(clips, 'muted', {
      ...muted,
      set(isMuted: boolean) {
        if (window.event?.type === 'click') allowed.add(this)
        muted.set?.call(this, isMuted)
      },
    })
    const { play } = clips
    clips.play = async function () {
      if (!this.muted && !allowed.has(this)) throw new DOMException('', 'NotAllowedError')
      return play.call(this)
    }
  })
  await page.goto('/onboarding/genre-selection')
  await choose(page, 'Fake Dating')
  const findSound = () =>
    page.evaluate(() => [...document.querySelectorAll('video')].find(({ paused }) => !paused)?.muted)
  await expect.poll(findSound).toBe(false)
})

test('asks the questions of running experiments, and ends at a summary', async ({ page, service }) => {
  const genres = ['paranormalFantasy', 'cooking', 'enemiesToLovers', 'youngAdultAlt']
  await service.setFlags({
    testOnboardingNotificationsPrompt: { variant: 'treatment', payload: { showNotificationsScreen: true } },
    testUserAcquisitionSurvey: {
      variant: 'survey',
      payload: { options: [{ key: 'friend', label: { en: 'A friend' } }], includeOther: true },
    },
    testOnboardingV2: {
      variant: 'test_1',
      payload: { shouldShowSummary: true, genres: genres.map((id) => ({ id, seriesSlug: ['moonbound'] })) },
    },
  })
  await page.goto('/')
  await expect(page.getByText('Get Started')).toBeVisible()
  await expect.poll(() => service.eventNames()).toContain('User assigned to AB test')
  await choose(page, 'Get Started')
  await choose(page, "Don't Allow")
  await choose(page, 'A friend')
  await choose(page, 'Continue')
  const labels = page.getByText(/^(Enemies to Lovers|Young Adult|Paranormal & Fantasy|Dark Romance)$/)
  await expect(labels).toHaveText(['Enemies to Lovers', 'Young Adult', 'Paranormal & Fantasy'])
  await choose(page, 'Young Adult')

  await page.waitForURL(/\/summary/)
  await page.goBack()
  await expect(tabBar(page)).toBeVisible()
  await page.waitForTimeout(1000)
  expect(new URL(page.url()).pathname).toBe('/')
})

test('opens the advertised series for a viewer who came from an ad', async ({ page, service }) => {
  await page.addInitScript(() => {
    window.testDevice = { attribution: { network: 'Applovin', campaign: 'DeepLink [moonbound_qnv]' } }
  })
  await page.goto('/')
  await expect.poll(() => service.eventNames()).toContain('adjust-attribution-save-story')
  await choose(page, 'Get Started')
  await page.waitForURL(/\/playlist\?.*slug=moonbound_qnv/)
  await expect.poll(() => service.requestsTo(finalisations)).toHaveLength(1)
  await page.goBack()
  await expect(tabBar(page)).toBeVisible()
})
