import { act, renderHook } from '@testing-library/react'
import { captureError } from '@/platform/services/errorService'
import { alert } from '@/platform/ui/dialogs'
import { setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { deleteAccount, handleSignOut } from '../signOut'
import { useLeaving } from './useLeaving'

jest.mock('@/platform/services/errorService')
jest.mock('@/platform/ui/dialogs', () => ({ alert: jest.fn() }))
jest.mock('../signOut', () => ({ deleteAccount: jest.fn(), handleSignOut: jest.fn() }))

const setViewer = (userId: string) =>
  act(() => void store.dispatch(setUser({ userId } as Parameters<typeof setUser>[0])))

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

test.each([
  { name: 'sign-out', leave: handleSignOut, button: 'handleLogout' as const },
  { name: 'deletion', leave: deleteAccount, button: 'handleDeleteAccount' as const },
])(
  'does not run a $name for the next viewer after a double tap has opened several dialogs',
  async ({ leave, button }) => {
    jest.mocked(alert).mockClear()
    let finish = () => {}
    jest.mocked(leave).mockClear()
    jest.mocked(leave).mockReturnValue(
      new Promise<void>((resolve) => {
        finish = resolve
      }),
    )
    setViewer('first')
    const { result } = renderHook(useLeaving)
    const { [button]: tap } = result.current
    for (let dialog = 0; dialog < 3; dialog++) tap()
    const answers = jest.mocked(alert).mock.calls.map(([, , buttons]) => buttons?.[0]?.onPress)

    await act(async () => void answers[0]?.())
    await act(async () => void answers[1]?.())
    setViewer('second')
    await act(async () => finish())
    await act(async () => void answers[2]?.())
    expect(leave).toHaveBeenCalledTimes(1)

    // The next viewer can leave, too.
    result.current[button]()
    await act(async () => void jest.mocked(alert).mock.lastCall?.[2]?.[0]?.onPress?.())
    expect(leave).toHaveBeenCalledTimes(2)
  },
)
