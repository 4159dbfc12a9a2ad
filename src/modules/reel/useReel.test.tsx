import { act, render, renderHook } from '@testing-library/react'
import { useAppModal } from '@/components/modals'
import { findPlayer, getPlayingClips, testPlayers } from '@/platform/video/testVideoPlayer'
import { useReel } from './useReel'

const mockScreen = {
  isFocused: true,
  listeners: { focus() {}, blur() {} },
}

jest.mock('@/platform/video/video', () => jest.requireActual('@/platform/video/testVideoPlayer'))
jest.mock('expo-router', () => ({
  useNavigation: () => ({
    isFocused: () => mockScreen.isFocused,
    addListener(event: 'focus' | 'blur', listener: () => void) {
      mockScreen.listeners[event] = listener
      return () => {}
    },
  }),
}))

const sources = [{ id: 1, uri: '/clip.mp4', positionMillis: 0, posterUrl: '' }]

beforeEach(() => {
  testPlayers.length = 0
})

const useTestReel = () =>
  useReel({ sources, firstPage: 0, events: { current: { onFault() {} } }, findPage: () => 0, jumpTo() {} })

function openScreen({ isFocused = true } = {}) {
  mockScreen.isFocused = isFocused
  const { result, unmount } = renderHook(useTestReel)
  act(() => findPlayer('/clip.mp4').emit('ready'))
  return { reel: result.current.reel, unmount }
}

function Modal() {
  useAppModal(true)
  return null
}

function Screen() {
  useTestReel()
  return null
}

test('pauses under a modal, and resumes unless the modal has opened another screen', () => {
  const { unmount } = openScreen()
  const first = render(<Modal />)
  expect(getPlayingClips()).toEqual([])
  first.unmount()
  expect(getPlayingClips()).toEqual(['/clip.mp4'])

  const second = render(<Modal />)
  act(mockScreen.listeners.blur)
  second.unmount()
  expect(getPlayingClips()).toEqual([])
  unmount()
})

test('plays if a modal closes in the same update that opens the screen', () => {
  mockScreen.isFocused = true
  const { rerender, unmount } = render(<Modal />)
  rerender(<Screen />)
  act(() => findPlayer('/clip.mp4').emit('ready'))
  expect(getPlayingClips()).toEqual(['/clip.mp4'])
  unmount()
})

test('does not play if another screen is already on top, not even when that has closed', () => {
  const { unmount } = openScreen({ isFocused: false })
  expect(getPlayingClips()).toEqual([])
  act(mockScreen.listeners.focus)
  expect(getPlayingClips()).toEqual([])
  unmount()
})
