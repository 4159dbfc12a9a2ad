import { act, renderHook } from '@testing-library/react'
import { AppState, type AppStateStatus, Dimensions } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { lockLandscape, lockPortrait } from '@/platform/device/orientation'
import { markDidOpenAppFromDeeplinkInSession } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import type { TurnProps } from './useTurn'

jest.mock('@/analytics/trackInfo')
jest.mock('@/platform/device/orientation', () => ({ lockLandscape: jest.fn(), lockPortrait: jest.fn() }))
jest.mock('expo-router', () => ({
  useFocusEffect: (effect: () => void) =>
    jest.requireActual<typeof import('react')>('react').useEffect(effect, [effect]),
  useNavigation: () => mockNavigation,
}))
const mockNavigation = { setOptions: jest.fn() }

// The phones' twin; without its ending the tests would get the browser's.
const { useTurn }: typeof import('./useTurn') = jest.requireActual('./useTurn.ts')

const facts = { seriesId: 7, seriesSlug: '', seriesTitle: '', branchId: 3, branchName: 'original' }
const open = () =>
  renderHook((props: Partial<TurnProps>) =>
    useTurn({
      facts,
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

let tellAppState: (state: AppStateStatus) => void
beforeEach(() => {
  jest.useFakeTimers()
  setWindow(390, 844)
  jest.mocked(lockLandscape).mockReset().mockResolvedValue()
  jest.mocked(lockPortrait).mockReset().mockResolvedValue()
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    tellAppState = listener
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>
  })
})

test('the picture turns with the mode; a system that refuses changes nothing else', async () => {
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

test('whoever comes back finds the picture turned as before, unless a link brought them', async () => {
  setWindow(844, 390)
  const { result } = open()
  expect(lockPortrait).toHaveBeenCalledTimes(1)
  setWindow(390, 844)
  await pass(300)

  act(() => tellAppState('background'))
  act(() => tellAppState('active'))
  expect(lockPortrait).toHaveBeenCalledTimes(2)
  expect(result.current).toBe(false)

  store.dispatch(markDidOpenAppFromDeeplinkInSession())
  act(() => tellAppState('background'))
  act(() => tellAppState('active'))
  expect(lockPortrait).toHaveBeenCalledTimes(2)
  expect(store.getState().session.didOpenAppFromDeeplinkInSession).toBe(false)
})
