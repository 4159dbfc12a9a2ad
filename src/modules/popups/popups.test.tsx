import { act, render } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { type PopupItem, popupScheduleActions } from '@/state/slices/popupScheduleSlice'
import { addToNavigationHistory, setIsIterableInAppMessageVisible } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { PopupHandler } from './PopupHandler'

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }))
jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const { schedulePopup, setIsEvaluating, clear } = popupScheduleActions
const now = new Date('2030-01-01').getTime()

const schedule = (id: string, fields: Partial<PopupItem> = {}) =>
  store.dispatch(
    schedulePopup({
      id,
      type: 'marketing',
      createdAtMs: now,
      navigationData: { route: `/${id}`, params: {} },
      timesToShow: 1,
      showAfterTimestampMs: 0,
      minTimeBetweenShowsMs: 0,
      ...fields,
    }),
  )
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const shown = () =>
  jest.mocked(router.push).mock.calls.map(([href]) => (href as { pathname: string }).pathname)
const changeScreen = () =>
  act(
    async () =>
      void store.dispatch(addToNavigationHistory({ pathname: `/${Math.random()}`, params: {}, at: 0 })),
  )
const queued = () => Object.keys(store.getState().popupSchedule.popupItems)

beforeEach(() => {
  jest.useFakeTimers({ now })
  jest.clearAllMocks()
  store.dispatch(clear())
})
afterEach(() => jest.useRealTimers())

const start = () =>
  render(
    <Provider store={store}>
      <PopupHandler />
    </Provider>,
  )

it('shows one popup at a time, by urgency and age, and removes it from the queue', async () => {
  start()
  await act(async () => {
    schedule('later')
    schedule('earlier', { createdAtMs: now - 1 })
    schedule('urgent', { type: 'informationUrgent', createdAtMs: now + 1 })
    schedule('never', { timesToShow: 0 })
  })
  await pass(999)
  expect(shown()).toEqual([])
  await pass(1)
  expect(shown()).toEqual(['/urgent'])
  await pass(3000)
  expect(shown()).toEqual(['/urgent', '/earlier', '/later'])
  expect(queued()).toEqual([])
  expect(trackInfo).toHaveBeenCalledWith(
    'popup_scheduler-add_item',
    expect.objectContaining({ id: 'urgent' }),
  )
  expect(trackInfo).toHaveBeenCalledWith(
    'popup_scheduler-remove',
    expect.objectContaining({ id: 'never', reason: 'times_shown_exceeded' }),
  )
})

it.each<[string, Partial<PopupItem>, number]>([
  ['the popup is due', { showAfterTimestampMs: now + 60_000 }, 60_000],
  ['enough time has passed since the previous popup', { minTimeSinceLastPopupMs: 60_000 }, 61_000],
])('waits until %s', async (_, fields, time) => {
  start()
  await act(async () => void schedule('first'))
  await pass(1000)
  await act(async () => void schedule('second', fields))
  await pass(time - 3000)
  await changeScreen()
  await pass(1000)
  expect(shown()).toEqual(['/first'])
  await pass(2000)
  await changeScreen()
  await pass(1000)
  expect(shown()).toEqual(['/first', '/second'])
})

it('waits before it shows the same popup again', async () => {
  start()
  await act(async () => void schedule('twice', { timesToShow: 2, minTimeBetweenShowsMs: 5000 }))
  await pass(4000)
  expect(shown()).toEqual(['/twice'])
  await pass(3000)
  await changeScreen()
  await pass(1000)
  expect(shown()).toEqual(['/twice', '/twice'])
})

it('waits until an in-app message is closed', async () => {
  store.dispatch(setIsIterableInAppMessageVisible(true))
  schedule('popup')
  start()
  await pass(5000)
  expect(shown()).toEqual([])
  await act(async () => void store.dispatch(setIsIterableInAppMessageVisible(false)))
  await pass(1000)
  expect(shown()).toEqual(['/popup'])
})

it('releases a lock that was persisted by a previous launch', async () => {
  schedule('popup')
  store.dispatch(setIsEvaluating(true))
  start()
  await pass(2999)
  expect(shown()).toEqual([])
  await pass(1001)
  expect(shown()).toEqual(['/popup'])
})
