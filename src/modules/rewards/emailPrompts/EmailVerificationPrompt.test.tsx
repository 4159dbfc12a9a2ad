import { act, fireEvent, render, screen } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { sendEmailVerification } from '@/modules/account'
import { setCountdownScreenShown } from '@/state/slices/persistedLocalDataSlice'
import { setDbMetadata, setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { EmailVerificationPrompt } from './EmailVerificationPrompt'

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }))
jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/modules/account', () => ({ sendEmailVerification: jest.fn() }))
jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: (name: string) => mockTests[name] ?? {} }))
let mockTests: Record<string, object>

const pill = { shouldShowHomescreenIcon: true }
const v2 = (payload: object) => ({ testEmailVerificationV2: { isVariant: true, payload } })
const v3 = { testEmailVerificationV3: { payload: { withEmailVerification: true } } }

function show(tests: object, { isSignedIn = true, emailVerifiedAt = null as string | null } = {}) {
  mockTests = tests as typeof mockTests
  const user = { userId: 'viewer', email: 'a@b.c', providerData: isSignedIn ? [{}] : [] }
  store.dispatch(setUser(user as Parameters<typeof setUser>[0]))
  store.dispatch(setDbMetadata({ emailVerifiedAt } as Parameters<typeof setDbMetadata>[0]))
  return render(
    <Provider store={store}>
      <EmailVerificationPrompt />
    </Provider>,
  ).container
}

it.each([
  ['the banner', v3, {}, 'verify your email +50 coins'],
  ['no banner for an anonymous viewer', v3, { isSignedIn: false }, ''],
  ['the pill before the banner', { ...v2(pill), ...v3 }, {}, '+50 coins: Verify'],
  ['the pill for an anonymous viewer', v2(pill), { isSignedIn: false }, '+50 coins: Sign in'],
  ['nothing if the pill is hidden, not even the banner', { ...v2({}), ...v3 }, {}, ''],
  ['nothing once the address is verified', { ...v2(pill), ...v3 }, { emailVerifiedAt: '2026-01-01' }, ''],
])('shows %s', (_, tests, viewer, text) => {
  expect(show(tests, viewer).textContent).toBe(text)
})

it('shows a delayed pill after the viewer has seen a countdown', () => {
  const container = show(v2({ ...pill, shouldDelay: true }))
  expect(container.textContent).toBe('')
  act(() => void store.dispatch(setCountdownScreenShown()))
  expect(container.textContent).not.toBe('')
})

it('opens the sign-in for an anonymous viewer, without sending an email', () => {
  show(v2(pill), { isSignedIn: false })
  fireEvent.click(screen.getByRole('button'))
  expect(sendEmailVerification).not.toHaveBeenCalled()
  expect(router.push).toHaveBeenLastCalledWith({
    pathname: '/sign-in',
    params: { source: 'email-verification-cta' },
  })
})
