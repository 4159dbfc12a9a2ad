import { act, renderHook } from '@testing-library/react'
import { AppState, type AppStateStatus, Dimensions } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { lockLandscape, lockPortrait } from '@/platform/device/orientation'
import { markDidOpenAppFromDeeplinkInSession } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import type { ScreenRotationProps } from './useScreenRotation'

jest.mock('@/analytics/trackInfo')
jest.mock('@/platform/device/orientation', () => ({ lockLandscape: jest.fn(), lockPortrait: jest.fn() }))
jest.mock('expo-router', () => ({
  useFocusEffect: (effect: () => void) =>
    jest.requireActual<typeof import('react')>('react').useEffect(effect, [effect]),
  useNavigation: () => mockNavigation,
}))
const mockNavigation = { setOptions: jest.fn() }

// Requires the phones' version explicitly, because tests resolve the `.web` file by default.
const { useScreenRotation }: typeof import('./useScreenRotation') =
  jest.requireActual('./useScreenRotation.ts')

const series = { seriesId: 7, seriesSlug: '', seriesTitle: '', branchId: 3, branchName: 'original' }
const open = () =>
  renderHook((props: Partial<ScreenRotationProps>) =>
    useScreenRotation({
      series,
      isMovieMode: false,
      isMovieModeAvailable: true,
      isMovieModeSupported: true,
      togglePlayerMode: () => {},
      ...props,
    }),
  )
const setWindow = (width: number, height: number) =>
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height, scale: 1, fontScale: 1 })
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

let emitAppState: (state: AppStateStatus) => void
beforeEach(() => {
  jest.useFakeTimers()
  setWindow(390, 844)
  jest.mocked(lockLandscape).mockReset().mockResolvedValue()
  jest.mocked(lockPortrait).mockReset().mockResolvedValue()
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    emitAppState = listener
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>
  })
})

test('rotates the screen with the player mode, and tracks an orientation lock that fails', async () => {
  const { result, rerender } = open()
  expect(lockPortrait).not.toHaveBeenCalled()
  jest.mocked(lockLandscape).mockRejectedValue(new Error('no'))
  rerender({ isMovieMode: true })
  expect(result.current).toBe(true)
  await pass(299)
  expect(result.current).toBe(true)
  await pass(1)
  expect(result.current).toBe(false)
  expect(trackInfo).toHaveBeenCalledWith(
    'playlist-orientation-lock-failed',
    expect.objectContaining({ newOrientation: 'landscapeRight' }),
  )
})

test('rotates the screen again when the app returns to the foreground, except through a deep link', async () => {
  setWindow(844, 390)
  const { result } = open()
  expect(lockPortrait).toHaveBeenCalledTimes(1)
  setWindow(390, 844)
  await pass(300)

  act(() => emitAppState('background'))
  act(() => emitAppState('active'))
  expect(lockPortrait).toHaveBeenCalledTimes(2)
  expect(result.current).toBe(false)

  store.dispatch(markDidOpenAppFromDeeplinkInSession())
  act(() => emitAppState('background'))
  act(() => emitAppState('active'))
  expect(lockPortrait).toHaveBeenCalledTimes(2)
  expect(store.getState().session.didOpenAppFromDeeplinkInSession).toBe(false)
})
