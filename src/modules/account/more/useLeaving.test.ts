import { act, renderHook } from '@testing-library/react'
import { captureError } from '@/platform/services/errorService'
import { alert } from '@/platform/ui/dialogs'
import { handleSignOut } from '../signOut'
import { useLeaving } from './useLeaving'

jest.mock('@/platform/services/errorService')
jest.mock('@/platform/ui/dialogs', () => ({ alert: jest.fn() }))
jest.mock('../signOut', () => ({ handleSignOut: jest.fn() }))

test.each([
  { cause: new Error('Failed to fetch'), isReported: false },
  { cause: undefined, isReported: true },
])(
  'shows the error of a failed sign-out, and reports it unless the connection was lost: $isReported',
  async ({ cause, isReported }) => {
    jest.mocked(alert).mockClear()
    jest.mocked(handleSignOut).mockRejectedValue(new Error('For the viewer', { cause }))
    const { result } = renderHook(useLeaving)
    result.current.handleLogout()
    await act(async () => jest.mocked(alert).mock.calls[0]?.[2]?.[0]?.onPress?.())
    expect(jest.mocked(alert).mock.calls[1]?.slice(0, 2)).toEqual(['Sign out failed', 'For the viewer'])
    expect(captureError).toHaveBeenCalledTimes(isReported ? 1 : 0)
  },
)
