import type { Page } from '@playwright/test'
import { expect, longPressLogo, openHome, readUserId } from './app'
import { clipInView } from './clips'
import type { LocalService } from './localService'

interface Screen {
  name: string
  /** The screen's path. Onboarding is skipped. */
  path?: string
  /** Steps that open the screen if `path` is missing or not enough. They must work in every language. */
  open?: (page: Page, service: LocalService) => Promise<unknown>
}

const expectGate = (page: Page) => expect(page.getByRole('checkbox')).toBeVisible()

const openWebPage = (path: string) => async (page: Page, service: LocalService) => {
  const body = '<html lang="en"><title>Puzzle</title><h1>Puzzle</h1></html>'
  await page.route('**/puzzle', (route) => route.fulfill({ contentType: 'text/html', body }))
  await openHome(page, `${path}?url=${service.url}/puzzle&title=Puzzle`)
  await expect(page.frameLocator('iframe').getByRole('heading')).toBeVisible()
}

async function earnReward(page: Page, service: LocalService) {
  await service.grant(await readUserId(page), { bonus: 30 })
  await page.reload()
}

/** Unlocks the developer menu and opens one of its screens. If `panel` is set, also opens that panel. */
const inDevMenu = (path: string, panel?: string | RegExp) => async (page: Page) => {
  await page.addInitScript(() => localStorage.setItem('default:devMenuUnlocked', 'boolean:true'))
  await openHome(page, `/dev-menu${path}`)
  if (panel) await page.getByRole('button', { name: panel, exact: true }).first().click()
}

/** All screens of the app, for checks that apply to every screen. */
export const screens: Screen[] = [
  { name: 'intro', open: (page) => page.goto('/') },
  {
    name: 'survey',
    async open(page, service) {
      const payload = {
        options: ['friend', 'tv', 'ad'].map((key) => ({ key, label: { en: key } })),
        includeOther: true,
      }
      await service.setFlags({ testUserAcquisitionSurvey: { variant: 'survey', payload } })
      await page.goto('/')
      await expect.poll(() => service.eventNames()).toContain('User assigned to AB test')
      await page.getByRole('button').first().click()
      await expect(page.getByRole('radio').first()).toBeVisible()
    },
  },
  { name: 'genres', open: (page) => page.goto('/onboarding/genre-selection') },
  { name: 'notifications', open: (page) => page.goto('/onboarding/notifications') },
  { name: 'first series', open: (page) => page.goto('/onboarding/loading-series') },
  { name: 'home', path: '/' },
  {
    name: 'for you',
    path: '/for-you',
    async open(page) {
      // Remove the hint: while it fades out, the accessibility check would report its low contrast.
      await page.getByTestId('swipe-up-hint').click()
      await expect(page.getByTestId('swipe-up-hint')).toHaveCount(0)
      await expect(page.getByTestId('summary').first()).toBeVisible()
    },
  },
  { name: 'search', path: '/search' },
  { name: 'shelf', path: '/shelves?slug=first-loves' },
  {
    name: 'shelf that fails',
    async open(page, service) {
      await service.planResponse({ route: 'v4.discovery.shelf', status: 500, times: 20 })
      await openHome(page, '/shelves?slug=first-loves')
      await expect(page.getByText('There was a problem')).toBeVisible()
    },
  },
  { name: 'rewards', path: '/rewards' },
  { name: 'more', path: '/more' },
  { name: 'language', path: '/more/language' },
  { name: 'legal', path: '/more/legal' },
  { name: 'notification settings', path: '/more/notifications' },
  { name: 'wallet', path: '/more/wallet' },
  { name: 'transactions', path: '/more/transaction-history' },
  { name: 'rewards history', path: '/more/bonus-history', open: earnReward },
  { name: 'unlocked episodes', path: '/more/episodes-unlocked' },
  { name: 'automatic unlocking', path: '/more/series-auto-unlock' },
  { name: 'web page', open: openWebPage('/web-view') },
  { name: 'web page with a title', open: openWebPage('/web-view-with-header') },
  { name: 'sign-in', path: '/sign-in?source=sign-in-to-section' },
  { name: 'summary', path: '/summary?seriesId=1' },
  { name: 'recommendation', path: '/recommendation?seriesId=1&countdown=30000' },
  { name: 'rating', path: '/rate-us' },
  { name: 'e-mail verification', path: '/verify-email' },
  { name: 'verified account', path: '/account-verified' },
  { name: 'notifications guide', path: '/enable-notifications-guide' },
  {
    name: 'player',
    path: '/playlist?slug=the_wrong_groom_qnv&episodeNumber=1',
    open: (page) => clipInView(page).click(),
  },
  {
    name: 'episodes',
    path: '/playlist?slug=the_wrong_groom_qnv&episodeNumber=1',
    async open(page) {
      await clipInView(page).click()
      await page.getByTestId('player-episodes-list').click()
    },
  },
  { name: 'gate', path: '/playlist?slug=the_wrong_groom_qnv&episodeNumber=4', open: expectGate },
  {
    name: 'gate without a wait',
    async open(page, service) {
      await service.setFlags({ testWaitTimer: null })
      await openHome(page, '/playlist?slug=the_wrong_groom_qnv&episodeNumber=4')
      await expectGate(page)
    },
  },
  {
    name: 'update',
    async open(page, service) {
      const payload = {
        title: 'A new version is here',
        body: 'Update now to go on watching. '.repeat(60),
        primaryBtnText: 'Update',
        skipBtnConfig: { canSkip: true, btnText: 'Later' },
      }
      await service.setFlags({ testUpdatePopup: { variant: 'with_skip', payload } })
      await openHome(page)
      await expect(page.getByRole('dialog')).toBeFocused()
      await expect(page.getByRole('button', { name: 'Later', exact: true })).toBeInViewport({ ratio: 1 })
    },
  },
  {
    name: 'developer code',
    path: '/more',
    open: longPressLogo,
  },
  { name: 'developer menu', open: inDevMenu('') },
  { name: 'developer tools', open: inDevMenu('/developer', 'Orvane Server') },
  { name: 'flags', open: inDevMenu('/unleash', 'EmailVerificationV2') },
  { name: 'content branches', open: inDevMenu('/content-branches', /Moonbound/) },
  { name: 'store', open: inDevMenu('/store-dev', 'User Data') },
  { name: 'rating state', open: inDevMenu('/rate-us-debug') },
  { name: 'stored values', open: inDevMenu('/storage-info') },
  { name: 'navigation history', open: inDevMenu('/navigation-history') },
  { name: 'device', open: inDevMenu('/user-info') },
]

export async function openScreen(page: Page, service: LocalService, { path, open }: Screen) {
  if (path) await openHome(page, path)
  await open?.(page, service)
  await expect(page.locator('#splash')).toHaveCount(0)
  // Wait until sheets have slid in and texts have faded in.
  await page.waitForTimeout(1500)
}
