import { act, fireEvent, render, screen } from '@testing-library/react'
import { router } from 'expo-router'
import { Linking } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import * as crm from '@/modules/crm'
import type { HtmlPageProps } from '@/platform/webPages/htmlPage.types'
import { markAsInitialized } from '@/state/slices/oneTrustSlice'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { InAppMessageModal } from './InAppMessageModal'

jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/modules/crm', () => ({
  fetchInAppMessages: jest.fn(),
  trackInAppOpen: jest.fn(),
  trackInAppClick: jest.fn(),
  trackInAppClose: jest.fn(),
  inAppConsume: jest.fn(),
}))

/** What the message's page tells the app. */
let post: (text: string) => void
jest.mock('@/platform/webPages/htmlPage', () => ({
  HtmlPage: ({ html, onMessage }: HtmlPageProps) => {
    post = onMessage
    return html
  },
}))

const device = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 47, right: 0, bottom: 34, left: 0 },
}
const calls: string[] = []
const service = jest.mocked(crm)
const message = (messageId: string) => ({ messageId, content: { html: `page ${messageId}` } })

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  calls.length = 0
  for (const name of ['trackInAppOpen', 'trackInAppClick', 'trackInAppClose', 'inAppConsume'] as const) {
    service[name].mockImplementation(async ({ messageId }: { messageId: string }) => {
      calls.push(`${name} ${messageId}`)
      // The first call takes longest.
      await new Promise((resolve) => setTimeout(resolve, calls.length === 1 ? 20 : 0))
    })
  }
  jest.spyOn(router, 'navigate').mockImplementation()
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  const { preferences } = store.getState().oneTrust
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
})

const pass = (ms = 60) => act(() => jest.advanceTimersByTimeAsync(ms))
const isMarkedVisible = () => store.getState().session.isIterableInAppMessageVisible
async function tell(...texts: string[]) {
  act(() => texts.forEach((text) => void post(text)))
  await pass()
}
const click = (url: string) => [JSON.stringify({ type: 'action-btn-clicked', url }), 'close-btn-clicked']

async function showMessage() {
  service.fetchInAppMessages.mockResolvedValue([message('m1')])
  const view = render(
    <Provider store={store}>
      <SafeAreaProvider initialMetrics={device}>
        <InAppMessageModal />
      </SafeAreaProvider>
    </Provider>,
  )
  await pass(400)
  // Only once the system has let it slide in.
  expect(isMarkedVisible()).toBe(false)
  let element: Element | null = screen.getByText('page m1')
  for (; element; element = element.parentElement) fireEvent.animationEnd(element)
  expect(isMarkedVisible()).toBe(true)
  return view
}

async function comeBack() {
  for (const state of ['hidden', 'visible']) {
    Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }
  await pass()
}

const whole = ['trackInAppOpen m1', 'trackInAppClick m1', 'trackInAppClose m1', 'inAppConsume m1']

test.each([
  [
    'a view',
    'https://example.com/?view=playlist&seriesId=12',
    { pathname: '/playlist', params: { seriesId: '12' } },
  ],
  ['a view elsewhere', 'https://example.com/?view=//evil.example', { pathname: '/evil.example', params: {} }],
  ['a link of the app', 'morvelatv://more/wallet', { pathname: '/more/wallet', params: {} }],
])('a button with %s leads there, and the CRM hears all in order', async (_, url, route) => {
  await showMessage()
  await tell('message-rendered', ...click(url))
  expect(calls).toEqual(whole)
  expect(isMarkedVisible()).toBe(false)
  await pass(320)
  expect(jest.mocked(router.navigate).mock.calls.map(([href]) => href)).toEqual([route])
})

test('a link that the system cannot open is reported, and closes the message once', async () => {
  jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('nobody opens it'))
  await showMessage()
  await tell('message-rendered', ...click('odd:thing'))
  expect(calls).toEqual(whole)
  expect(jest.mocked(sendErrorToSentry).mock.calls.map(([{ name }]) => name)).toEqual([
    'UnsupportedLinkError',
  ])
})

test('a message that is closed does not come back, though the CRM still has it', async () => {
  await showMessage()
  await tell('close-btn-clicked')
  await comeBack()
  expect(isMarkedVisible()).toBe(false)

  service.fetchInAppMessages.mockResolvedValue([message('m2')])
  await comeBack()
  expect(screen.getByText('page m2')).toBeTruthy()
  expect(calls).toEqual(['trackInAppClose m1', 'inAppConsume m1'])
})

test.each([
  ['has no way out gets a button', ['no-close-btn', 'message-rendered'], 0, true],
  ['says nothing gets a button soon', [], 2000, true],
  ['has its own way out gets none', ['message-rendered'], 10_000, false],
])('a page that %s, and popups may come once it is gone', async (_, texts, ms, hasButton) => {
  const { unmount } = await showMessage()
  const button = () => screen.queryByRole('button', { name: 'Dismiss' })
  expect(button()).toBeNull()
  await tell(...texts)
  await pass(ms)
  expect(Boolean(button())).toBe(hasButton)
  unmount()
  expect(isMarkedVisible()).toBe(false)
})
