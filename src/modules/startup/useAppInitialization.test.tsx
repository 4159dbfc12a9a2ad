import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'
import { useAppSelector as mockUseAppSelector } from '@/state/hooks'
import { clearStore, setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { useAppInitialization } from './useAppInitialization'

jest.mock('@/analytics/sendErrorToSentry', () => ({}))
jest.mock('@/modules/account', () => ({
  useAuthStateChangedHandler: () => ({ userId: mockUseAppSelector(({ user }) => user.userId) }),
}))
jest.mock('@/modules/onboarding', () => ({ useOnboardingInit: () => ({ onboardingIsLoading: false }) }))
jest.mock('@/platform/ui/fonts', () => ({ loadIconFonts: () => {}, useTextFonts: () => [true, null] }))
jest.mock('./useLanguageUpdater', () => ({ useLanguageUpdater: () => ({ language: 'en' }) }))
jest.mock('./initializeServices', () => ({
  initializeGenericServices: async () => {},
  initializeUserDependentServices: async () => {},
}))

test('makes the app ready again after a sign-out, even for the same viewer', async () => {
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>
  const isReady = () => store.getState().session.isAppReady
  const signIn = () => act(async () => void store.dispatch(setUser({ userId: 'chosen' } as UserRecord)))
  renderHook(useAppInitialization, { wrapper })
  expect(isReady()).toBe(false)
  await signIn()
  expect(isReady()).toBe(true)
  await act(async () => void store.dispatch(clearStore()))
  expect(isReady()).toBe(false)
  await signIn()
  expect(isReady()).toBe(true)
})
