import { act, renderHook } from '@testing-library/react'
import { Provider } from 'react-redux'
import { useReel } from '@/modules/reel'
import { findPlayer, getPlayingClips } from '@/platform/video/testVideoPlayer'
import { markAsInitialized } from '@/state/slices/oneTrustSlice'
import { setIsIterableInAppMessageVisible } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { useStoreSignals } from './useStoreSignals'

jest.mock('@/platform/video/video', () => jest.requireActual('@/platform/video/testVideoPlayer'))
jest.mock('expo-router', () => ({
  useFocusEffect: (effect: typeof mockFocusScreen) => {
    mockFocusScreen = effect
  },
}))

/** Returns what happens when the screen loses focus. */
let mockFocusScreen: () => () => void

const sources = [{ id: 1, uri: '/clip.mp4', positionMillis: 0, posterUrl: '' }]

const showMessage = (isShown: boolean) =>
  act(() => void store.dispatch(setIsIterableInAppMessageVisible(isShown)))

test('pauses under a full-screen message, and resumes unless another screen has opened', () => {
  const { preferences } = store.getState().oneTrust
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
  renderHook(
    () => {
      const { reel } = useReel({
        sources,
        firstPage: 0,
        events: { onFault() {} },
        findPage: () => 0,
        jumpTo() {},
      })
      useStoreSignals(reel)
    },
    { wrapper: ({ children }) => <Provider store={store}>{children}</Provider> },
  )
  let blur = () => {}
  act(() => {
    blur = mockFocusScreen()
    findPlayer('/clip.mp4').emit('ready')
  })
  showMessage(true)
  expect(getPlayingClips()).toEqual([])
  showMessage(false)
  expect(getPlayingClips()).toEqual(['/clip.mp4'])

  // The message has opened another screen.
  showMessage(true)
  act(blur)
  showMessage(false)
  expect(getPlayingClips()).toEqual([])
})
