import type { Page } from '@playwright/test'
import { continueWatching, expect, leaveAndReturn, openHome, tabBar, test } from './helpers/app'
import { expectPlaying, skipToEnd, tapClip } from './helpers/clips'
import type { LocalService } from './helpers/localService'

const tapNotification = (page: Page, detail: object) =>
  page.evaluate((tap) => dispatchEvent(new CustomEvent('device-tap', { detail: tap })), detail)

const createNotification = (identifier: string, uri: string) => ({
  notification: { request: { identifier, content: { title: 'New episode', data: { uri } } } },
})

test('reports changes of the push permission to the service', {
  tag: '@browser',
}, async ({ page, context, service }) => {
  const registrations = async () =>
    (await service.requestsTo('v3.user.registerPushToken')).map(({ body, status }) => ({ status, ...body }))
  const pushSwitch = page.getByRole('switch', { name: 'Push Notifications' })
  await context.grantPermissions(['notifications'])
  await openHome(page, '/more/notifications')
  await expect(pushSwitch).toBeChecked()
  await expect.poll(registrations).toHaveLength(1)

  await context.clearPermissions()
  await leaveAndReturn(page)
  await expect(pushSwitch).not.toBeChecked()
  await expect.poll(registrations).toHaveLength(2)

  await context.grantPermissions(['notifications'])
  await leaveAndReturn(page)
  await expect(pushSwitch).toBeChecked()
  await expect.poll(registrations).toHaveLength(3)

  const allowed = { status: 201, pushRevoked: false, expoPushToken: '***' }
  const revoked = { status: 201, pushRevoked: true }
  expect(await registrations()).toMatchObject([allowed, revoked, allowed])
  expect((await registrations())[1]).not.toHaveProperty('expoPushToken')
})

test('opens the episode of a tapped notification, once', async ({ page, service }) => {
  await openHome(page)
  await expect(tabBar(page)).toBeVisible()
  const notification = createNotification(
    '1',
    'morvelatv://playlist?slug=moonbound_qnv\\u0026episodeNumber=2',
  )
  await tapNotification(page, notification)
  await tapNotification(page, notification)
  await page.waitForURL(/playlist/)
  await expect.poll(() => service.eventNames()).toContain('episode-start_playing')
  const { events } = await service.log()
  const started = events.filter(({ name }) => name === 'episode-start_playing')
  expect(started.map(({ payload }) => payload.episodeNumber)).toEqual([2])
  expect(events.filter(({ name }) => name === 'push_notification-clicked')).toHaveLength(1)
})

const createPage = (href: string) =>
  `<body style="margin: 0; background: #171717; color: white; font: 20px sans-serif; text-align: center">
    <h1>Coins for you</h1>
    <a class="action-btn" href="${href}" style="color: #ea3694">To the wallet</a>
    <p><a class="close-btn" href="#">Not now</a></p></body>`

const sendMessage = (service: LocalService, messageId: string, html: string) =>
  service.planResponse({
    route: '/api/inApp/getMessages',
    status: 200,
    body: { inAppMessages: [{ messageId, campaignId: 7, content: { html } }] },
  })

/** Waits until the message's frame has slid in. `click` only waits for movements within the frame. */
async function pressInMessage(page: Page, text: string) {
  const frame = page.locator('iframe')
  const link = frame.contentFrame().getByText(text)
  await expect(link).toBeVisible()
  await expect(frame).toBeInViewport({ ratio: 1 })
  await link.click()
}

const readCrmEvents = async (service: LocalService) =>
  (await service.log()).requests.flatMap(({ path }) => /\/api\/events\/(\w+)/.exec(path)?.[1] ?? [])

test('shows in-app messages, whose links open screens but cannot replace the app, and reports to the CRM', async ({
  page,
  service,
}) => {
  const frame = page.locator('iframe')
  const message = frame.contentFrame()
  await sendMessage(service, 'm1', createPage('morvelatv://more/wallet'))
  await openHome(page)
  await pressInMessage(page, 'To the wallet')
  await expect(page).toHaveURL(/more\/wallet$/)
  await expect(frame).toHaveCount(0)
  const allEvents = ['trackInAppOpen', 'trackInAppClick', 'trackInAppClose', 'inAppConsume']
  await expect.poll(() => readCrmEvents(service)).toEqual(allEvents)

  await sendMessage(service, 'm2', createPage('https://www.morvelatv.example/?view=//evil.example'))
  await leaveAndReturn(page)
  await pressInMessage(page, 'To the wallet')
  await expect.poll(() => readCrmEvents(service)).toEqual([...allEvents, ...allEvents])
  await expect(page).toHaveURL(`${service.url}/`)
  await expect(tabBar(page)).toBeVisible()
  await expect(frame).toHaveCount(0)

  // In this message, malformed HTML hides the close button. The remaining link opens in a new tab.
  await sendMessage(service, 'm3', `<a href="${service.url}/terms">Terms</a><!-- ${createPage('')}`)
  await leaveAndReturn(page)
  const opened = page.waitForEvent('popup')
  await pressInMessage(page, 'Terms')
  await expect((await opened).getByRole('heading', { name: 'Terms of Service' })).toBeVisible()
  await (await opened).close()
  await expect(message.getByText('Terms')).toBeVisible()
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await expect(frame).toHaveCount(0)

  // This message opens another page in its frame. The app must ignore that page's request to close the message.
  const next = `<script>parent.postMessage('close-btn-clicked', '*')</script>Elsewhere`
  const address = `data:text/html,${encodeURIComponent(next)}`
  await sendMessage(service, 'm4', `${createPage('')}<script>location = "${address}"</script>`)
  await leaveAndReturn(page)
  await expect(message.getByText('Elsewhere')).toBeAttached()
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await expect(frame).toHaveCount(0)
})

test('returns to the latest episode behind the home screen that a message has opened', async ({
  page,
  service,
}) => {
  await sendMessage(service, 'm1', '<a class="action-btn" href="morvelatv://">Home</a>')
  await openHome(page, '/playlist?slug=moonbound_qnv&episodeNumber=1')
  await pressInMessage(page, 'Home')
  await expect(tabBar(page)).toBeVisible()
  // The viewer continues the series in a second player.
  await continueWatching(page).last().click()
  await expectPlaying(page, 'episode-01')
  await skipToEnd(page)
  await expectPlaying(page, 'episode-02')
  await page.goBack()
  await expect(tabBar(page)).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/playlist/)
  await tapClip(page)
  await expectPlaying(page, 'episode-02')
})

test('exchanges nothing with the CRM if the viewer has refused consent', async ({ page, service }) => {
  await service.setFlags({ featureOneTrust: {} })
  await openHome(page)
  await page.getByRole('button', { name: 'Customize' }).click()
  await page.getByRole('button', { name: 'Confirm My Choices' }).click()
  await expect(tabBar(page)).toBeVisible()
  await page.reload()
  await expect(tabBar(page)).toBeVisible()
  await leaveAndReturn(page)
  await expect.poll(() => service.eventNames()).toContain('app_state-change')
  const { requests } = await service.log()
  expect(requests.filter(({ path }) => /inApp|iterable|api\/events\//.test(path))).toEqual([])
})
