import { fireEvent, render, screen } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { addToNavigationHistory } from '@/state/slices/sessionSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { BackupBackButton } from './BackupBackButton'

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), navigate: jest.fn() } }))

test.each([
  { visited: ['/more/language'], leadsTo: ['replace', '/more'] },
  { visited: ['/more/settings/language'], leadsTo: ['replace', '/more/settings'] },
  { visited: ['/language'], leadsTo: undefined },
  { visited: ['/more', '/more/language'], leadsTo: undefined },
  { visited: ['/claim-reward', '/more/wallet'], leadsTo: ['navigate', '/more'] },
  { visited: [], leadsTo: undefined },
])('after $visited it leads to $leadsTo', ({ visited, leadsTo }) => {
  store.dispatch(clearStore())
  for (const pathname of visited) store.dispatch(addToNavigationHistory({ pathname, params: {}, at: 0 }))
  const moves: unknown[] = []
  jest.mocked(router.replace).mockImplementation((path) => void moves.push('replace', path))
  jest.mocked(router.navigate).mockImplementation((path) => void moves.push('navigate', path))
  render(
    <Provider store={store}>
      <BackupBackButton defaultTo="/more" />
    </Provider>,
  )
  const button = screen.queryByRole('button')
  if (button) fireEvent.click(button)
  expect(moves).toEqual(leadsTo ?? [])
  expect(Boolean(button)).toBe(leadsTo !== undefined)
})
