import { act, render } from '@testing-library/react'
import { DeepLinkListener } from './DeepLinkListener'
import { handleLink } from './handleLink'

jest.mock('./handleLink', () => ({ handleLink: jest.fn() }))

test('follows a launch link only once, although the listener is mounted again after a sign-out', async () => {
  window.testDevice = { launchLink: 'morvelatv://more' }
  for (const _ of ['launch', 'sign-out']) {
    const { unmount } = render(<DeepLinkListener />)
    await act(async () => {})
    unmount()
  }
  expect(jest.mocked(handleLink).mock.calls).toEqual([['morvelatv://more', 'inactive']])
})
