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
import { RootStack } from './RootStack'

jest.mock('expo-router', () => ({ Stack: Object.assign(() => null, { Screen: () => null }) }))
jest.mock('@/components/TouchShield', () => ({}))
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
])(
  'once the card is answered, the system asks about tracking where the viewer has not refused it: %s',
  async (socialMedia, times) => {
    jest.useFakeTimers()
    jest.mocked(requestATT).mockClear()
    store.dispatch(clearStore())
    const { preferences } = store.getState().oneTrust
    store.dispatch(setOneTrustEnabled(true))
    store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
    render(
      <Provider store={store}>
        <RootStack />
      </Provider>,
    )
    act(() => {
      store.dispatch(dismissConsentBanner())
      store.dispatch(setConsentFlowCompleted(true))
    })
    await act(() => jest.advanceTimersByTimeAsync(500))
    // The choices come a little later.
    act(() => void store.dispatch(updatePreferences({ socialMedia })))
    await act(() => jest.advanceTimersByTimeAsync(500))
    expect(requestATT).toHaveBeenCalledTimes(times)
  },
)
