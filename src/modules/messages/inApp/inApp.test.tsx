import { act, fireEvent, render, screen } from '@testing-library/react'
import { router } from 'expo-router'
import { Linking } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import * as crm from '@/modules/crm'
import type { HtmlPageProps } from '@/platform/webPages/htmlPage.types'
import { everythingAllowed, markAsInitialized } from '@/state/slices/oneTrustSlice'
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

/** Simulates that a script in the message's HTML page sends this string to the app. */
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
      // The first call takes longest. If the calls didn't wait for each other, it would finish last.
      await new Promise((resolve) => setTimeout(resolve, calls.length === 1 ? 20 : 0))
    })
  }
  jest.spyOn(router, 'navigate').mockImplementation()
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: false }))
})

const pass = (ms = 60) => act(() => jest.advanceTimersByTimeAsync(ms))
const isMarkedVisible = () => store.getState().session.isIterableInAppMessageVisible
async function postAll(...texts: string[]) {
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
  // The message only counts as visible once the modal's animation has ended.
  expect(isMarkedVisible()).toBe(false)
  let element: Element | null = screen.getByText('page m1')
  for (; element; element = element.parentElement) fireEvent.animationEnd(element)
  expect(isMarkedVisible()).toBe(true)
  return view
}

async function returnToApp() {
  for (const state of ['hidden', 'visible']) {
    Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }
  await pass()
}

const allCalls = ['trackInAppOpen m1', 'trackInAppClick m1', 'trackInAppClose m1', 'inAppConsume m1']

test.each([
  [
    'a view',
    'https://example.com/?view=playlist&seriesId=12',
    { pathname: '/playlist', params: { seriesId: '12' } },
  ],
  [
    'a view on another site',
    'https://example.com/?view=//evil.example',
    { pathname: '/evil.example', params: {} },
  ],
  [
    'an app link',
    'morvelatv://web-view?url=https://a.example/?id=1',
    { pathname: '/web-view?url=https://a.example/?id=1', params: {} },
  ],
])(
  'opens the screen of a button with %s, and reports everything to the CRM in order',
  async (_, url, route) => {
    await showMessage()
    await postAll('message-rendered', ...click(url))
    expect(calls).toEqual(allCalls)
    expect(isMarkedVisible()).toBe(false)
    await pass(320)
    expect(jest.mocked(router.navigate).mock.calls.map(([href]) => href)).toEqual([route])
  },
)

test('reports a link that the system cannot open, and closes the message only once', async () => {
  jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no app for this scheme'))
  await showMessage()
  await postAll('message-rendered', ...click('odd:thing'))
  expect(calls).toEqual(allCalls)
  expect(jest.mocked(sendErrorToSentry).mock.calls.map(([{ name }]) => name)).toEqual([
    'UnsupportedLinkError',
  ])
})

test('does not show a closed message again, even if the CRM still returns it', async () => {
  await showMessage()
  await postAll('close-btn-clicked')
  await returnToApp()
  expect(isMarkedVisible()).toBe(false)

  service.fetchInAppMessages.mockResolvedValue([message('m2')])
  await returnToApp()
  expect(screen.getByText('page m2')).toBeTruthy()
  expect(calls).toEqual(['trackInAppClose m1', 'inAppConsume m1'])
})

test.each([
  ['adds a close button if the page says that it has none', ['no-close-btn', 'message-rendered'], 0, true],
  ['adds a close button if the page does not render within two seconds', [], 2000, true],
  ['adds no close button if the page has its own', ['message-rendered'], 10_000, false],
])('%s', async (_, texts, ms, hasButton) => {
  const { unmount } = await showMessage()
  const button = () => screen.queryByRole('button', { name: 'Dismiss' })
  expect(button()).toBeNull()
  await postAll(...texts)
  await pass(ms)
  expect(Boolean(button())).toBe(hasButton)
  unmount()
  expect(isMarkedVisible()).toBe(false)
})
