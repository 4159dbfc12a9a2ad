import type { Page } from '@playwright/test'
import { expect, leaveAndReturn, openHome, test } from './app'
import type { LocalService } from './localService'

const happen = (page: Page, name: 'push' | 'tap', detail: object) =>
  page.evaluate(([type, facts]) => dispatchEvent(new CustomEvent(`device-${type}`, { detail: facts })), [
    name,
    detail,
  ] as const)

const tapOn = (identifier: string, uri: string) => ({
  notification: { request: { identifier, content: { title: 'New episode', data: { uri } } } },
})

const tabs = (page: Page) => page.getByRole('tablist').filter({ hasText: 'More' })

test('the service knows at each change whether it may push to the device', async ({
  page,
  context,
  service,
}) => {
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

test('a tapped notification opens its series and episode, once', async ({ page, service }) => {
  await openHome(page)
  await expect(tabs(page)).toBeVisible()
  const tap = tapOn('1', 'morvelatv://playlist?slug=moonbound_qnv\\u0026episodeNumber=2')
  await happen(page, 'tap', tap)
  await happen(page, 'tap', tap)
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

const toldToCrm = async (service: LocalService) =>
  (await service.log()).requests.flatMap(({ path }) => /\/api\/events\/(\w+)/.exec(path)?.[1] ?? [])

test('messages of the CRM lead to the wallet and not out of the app, and the CRM hears how it went', async ({
  page,
  service,
}) => {
  const bringMessage = (messageId: string, html: string) =>
    service.planAnswer({
      route: '/api/inApp/getMessages',
      status: 200,
      body: { inAppMessages: [{ messageId, campaignId: 7, content: { html } }] },
    })
  const frame = page.locator('iframe')
  const message = frame.contentFrame()
  /** What is in a frame seems to stand still while the frame slides in. */
  async function press(text: string) {
    await expect(message.getByText(text)).toBeVisible()
    await expect(frame).toBeInViewport({ ratio: 1 })
    await message.getByText(text).click()
  }
  await bringMessage('m1', createPage('morvelatv://more/wallet'))
  await openHome(page)
  await press('To the wallet')
  await expect(page).toHaveURL(/more\/wallet$/)
  await expect(frame).toHaveCount(0)
  const whole = ['trackInAppOpen', 'trackInAppClick', 'trackInAppClose', 'inAppConsume']
  await expect.poll(() => toldToCrm(service)).toEqual(whole)

  await bringMessage('m2', createPage('https://www.morvelatv.example/?view=//evil.example'))
  await leaveAndReturn(page)
  await press('To the wallet')
  await expect.poll(() => toldToCrm(service)).toEqual([...whole, ...whole])
  await expect(page).toHaveURL(`${service.url}/`)
  await expect(tabs(page)).toBeVisible()
  await expect(frame).toHaveCount(0)

  // One with a fault, which swallows its own way out, and a link like any other.
  await bringMessage('m3', `<a href="${service.url}/terms">Terms</a><!-- ${createPage('')}`)
  await leaveAndReturn(page)
  const opened = page.waitForEvent('popup')
  await press('Terms')
  await expect((await opened).getByRole('heading', { name: 'Terms of Service' })).toBeVisible()
  await (await opened).close()
  await expect(message.getByText('Terms')).toBeVisible()
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await expect(frame).toHaveCount(0)

  // One that leads on by itself: what comes there may say what it likes.
  const next = `<script>parent.postMessage('close-btn-clicked', '*')</script>Elsewhere`
  const address = `data:text/html,${encodeURIComponent(next)}`
  await bringMessage('m4', `${createPage('')}<script>location = "${address}"</script>`)
  await leaveAndReturn(page)
  // A busy browser draws it late.
  await expect(message.getByText('Elsewhere')).toBeAttached()
  await page.getByRole('button', { name: 'Dismiss' }).click()
  await expect(frame).toHaveCount(0)
})

test('who allows the CRM nothing gets none of its messages, and it hears nothing', async ({
  page,
  service,
}) => {
  await service.setFlags({ featureOneTrust: {} })
  await openHome(page)
  await page.getByRole('button', { name: 'Customize' }).click()
  await page.getByRole('button', { name: 'Confirm My Choices' }).click()
  await expect(tabs(page)).toBeVisible()
  await page.reload()
  await expect(tabs(page)).toBeVisible()
  await leaveAndReturn(page)
  await expect.poll(() => service.eventNames()).toContain('app_state-change')
  const { requests } = await service.log()
  expect(requests.filter(({ path }) => /inApp|iterable|api\/events\//.test(path))).toEqual([])
})
