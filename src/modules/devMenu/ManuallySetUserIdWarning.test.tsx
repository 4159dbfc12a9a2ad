import { act, cleanup, render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import { setShowManuallyChangedUserIdModal } from '@/state/slices/persistedLocalDataSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { ManuallySetUserIdWarning } from './ManuallySetUserIdWarning'

jest.mock('expo-router', () => ({ router: {} }))
jest.mock('@/components/BottomSheet', () => ({
  BottomSheet: ({ children }: { children: object }) => children,
}))

const isShown = () => screen.queryByText(/ATTENTION/) !== null
const renderWarning = () =>
  act(async () => {
    render(
      <Provider store={store}>
        <ManuallySetUserIdWarning />
      </Provider>,
    )
  })

it('warns only testers, until they dismiss the warning for good', async () => {
  // The secure storage can still contain this id when the developer menu isn't unlocked any more.
  await secureStorage.save('manuallyChangedPreviousUserId', 'own')
  await renderWarning()
  expect(isShown()).toBe(false)

  localStorage.save('devMenuUnlocked', true)
  cleanup()
  await renderWarning()
  expect(isShown()).toBe(true)
  await act(async () => screen.getByRole('button', { name: /stop showing/ }).click())
  expect(isShown()).toBe(false)
  await act(async () => void store.dispatch(setShowManuallyChangedUserIdModal(true)))
  expect(isShown()).toBe(true)
})
