import { act, fireEvent, render, screen } from '@testing-library/react'
import { View } from 'react-native'
import { Provider } from 'react-redux'
import { tapTracker } from '@/components/TouchShield'
import { markAsInitialized, setOneTrustEnabled } from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'
import { OneTrustConsentBanner } from './OneTrustConsentBanner'

jest.mock('@/platform/services/consentSdk', () => ({
  declineAllConsent: async () => {},
  // The SDK reports nothing if the preference center is closed without a change.
  showPreferenceCenterUI: jest.fn(),
}))

test('completes the consent flow when the preference center is closed without a change', async () => {
  const { preferences } = store.getState().oneTrust
  store.dispatch(setOneTrustEnabled(true))
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: true }))
  render(
    <Provider store={store}>
      <View testID="app" {...tapTracker}>
        <OneTrustConsentBanner />
      </View>
    </Provider>,
  )
  const isAnswered = () => store.getState().oneTrust.consentFlowCompleted
  const touchApp = () => {
    fireEvent.mouseDown(screen.getByTestId('app'))
    fireEvent.mouseUp(screen.getByTestId('app'))
  }

  jest.useFakeTimers({ doNotFake: ['performance'] })
  fireEvent.click(screen.getByRole('button', { name: 'Customize' }))
  await act(() => jest.advanceTimersByTimeAsync(300))
  touchApp()
  expect(isAnswered()).toBe(false)
  await act(() => jest.advanceTimersByTimeAsync(5000))
  expect(isAnswered()).toBe(false)
  touchApp()
  expect(isAnswered()).toBe(true)
  jest.useRealTimers()
})
