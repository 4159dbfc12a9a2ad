import { act, render } from '@testing-library/react'
import { Provider } from 'react-redux'
import { requestATT } from '@/modules/attribution'
import {
  markAsInitialized,
  OneTrustConsentStatus,
  setConsentFlowCompleted,
  setOneTrustEnabled,
} from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'
import { RootStack } from './RootStack'

jest.mock('expo-router', () => ({ Stack: Object.assign(() => null, { Screen: () => null }) }))
jest.mock('@/components/TouchShield', () => ({}))
jest.mock('@/modules/attribution', () => ({ requestATT: jest.fn() }))
jest.mock('@/modules/notifications', () => ({ requestOrRefreshNotificationsPermission: async () => {} }))
jest.mock('@/platform/splash', () => ({ hideSplash: async () => {} }))
jest.mock('@/state/platformFacts', () => ({ ...jest.requireActual('@/state/platformFacts'), isIos: true }))
jest.mock('./SlowStart', () => ({}))
jest.mock('./useBrowserHistory', () => ({ useBrowserHistory: () => {} }))
jest.mock('./useAppInitialization', () => ({ useAppInitialization: () => ({ isAppLoaded: true }) }))

test.each([
  [OneTrustConsentStatus.GIVEN, 1],
  [OneTrustConsentStatus.DENIED, 0],
])(
  'the system asks about tracking only where the viewer has not refused it: %s',
  async (socialMedia, times) => {
    jest.useFakeTimers()
    jest.mocked(requestATT).mockClear()
    const preferences = { ...store.getState().oneTrust.preferences, socialMedia }
    store.dispatch(setOneTrustEnabled(true))
    store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
    store.dispatch(setConsentFlowCompleted(true))
    render(
      <Provider store={store}>
        <RootStack />
      </Provider>,
    )
    await act(() => jest.advanceTimersByTimeAsync(1000))
    expect(requestATT).toHaveBeenCalledTimes(times)
  },
)
