import { fireEvent, render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { Language } from './Language'

jest.mock('expo-router', () => ({ router: { dismissTo: jest.fn() } }))
jest.mock('@/flags/useSafeFlag', () => ({ useSafeFlag: () => mockIsOffered }))
jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: () => ({ isVariant: false }) }))
let mockIsOffered: boolean

const labels = () => screen.getAllByRole('radio').map(({ textContent }) => textContent)
const chosen = () => screen.getByRole('radio', { checked: true }).textContent
const save = () => screen.getByRole('button', { name: 'Save' })

test.each([
  { isOffered: true, count: 11, current: 'Español (Latinoamérica)', used: 'es-419' as const },
  { isOffered: false, count: 10, current: 'Español', used: 'es' as const },
])(
  'lists $count languages and saves the selected one (Latin American Spanish enabled: $isOffered)',
  ({ isOffered, count, current, used }) => {
    mockIsOffered = isOffered
    store.dispatch(setLanguage('es-419'))
    store.dispatch(setUser({ userId: 'anna' } as UserRecord))
    const { queryKey } = queryKeys.reward.getRewards('anna', used)
    queryClient.setQueryData(queryKey, { status: 200 })
    const shelvesKey = [...queryKeys.shelves.all._def, 'anna', used]
    queryClient.setQueryData(shelvesKey, { status: 200 })
    render(
      <Provider store={store}>
        <Language />
      </Provider>,
    )
    expect(labels()).toHaveLength(count)
    expect(chosen()).toContain(current)

    const isSaveDisabled = () => save().getAttribute('aria-disabled') === 'true'
    expect(isSaveDisabled()).toBe(true)
    fireEvent.click(screen.getByText('Deutsch'))
    expect(isSaveDisabled()).toBe(false)
    expect(store.getState().persistedLocalData.language).toBe('es-419')
    fireEvent.click(save())
    expect(store.getState().persistedLocalData.language).toBe('de')
    expect(queryClient.getQueryState(queryKey)?.isInvalidated).toBe(true)
    expect(queryClient.getQueryData(shelvesKey)).toBeUndefined()
  },
)
