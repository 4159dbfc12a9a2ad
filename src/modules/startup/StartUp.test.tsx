import { act, render } from '@testing-library/react'
import { Provider } from 'react-redux'
import { requestATT } from '@/modules/attribution'
import {
  dismissConsentBanner,
  markAsInitialized,
  OneTrustConsentStatus,
  setConsentFlowCompleted,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { StartUp } from './StartUp'

jest.mock('@/modules/attribution', () => ({ requestATT: jest.fn() }))
jest.mock('@/modules/notifications', () => ({ requestOrRefreshNotificationsPermission: async () => {} }))
jest.mock('@/platform/launch/splash', () => ({ hideSplash: async () => {} }))
jest.mock('@/state/platformFacts', () => ({ ...jest.requireActual('@/state/platformFacts'), isIos: true }))
jest.mock('./SlowStart', () => ({}))
jest.mock('./useBrowserHistory', () => ({ useBrowserHistory: () => {} }))
jest.mock('./useAppInitialization', () => ({ useAppInitialization: () => ({ isAppLoaded: true }) }))

test.each([
  [OneTrustConsentStatus.GIVEN, 1],
  [OneTrustConsentStatus.DENIED, 0],
])('asks for permission to track only if the viewer has consented: %s', async (socialMedia, times) => {
  jest.useFakeTimers()
  jest.mocked(requestATT).mockClear()
  store.dispatch(clearStore())
  const { preferences } = store.getState().oneTrust
  store.dispatch(setOneTrustEnabled(true))
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
  render(
    <Provider store={store}>
      <StartUp />
    </Provider>,
  )
  act(() => {
    store.dispatch(dismissConsentBanner())
    store.dispatch(setConsentFlowCompleted(true))
  })
  await act(() => jest.advanceTimersByTimeAsync(500))
  // Like the real consent service, report the viewer's choices after the banner has closed.
  act(() => void store.dispatch(updatePreferences({ socialMedia })))
  await act(() => jest.advanceTimersByTimeAsync(500))
  expect(requestATT).toHaveBeenCalledTimes(times)
})
