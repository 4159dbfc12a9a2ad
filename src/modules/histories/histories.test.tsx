import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import { queryClient } from '@/client/queryClient'
import { resetRetryQueue } from '@/client/testRetryQueue'
import { setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { BonusTransaction } from './BonusHistory'
import { formatDayAndTime, formatNumericDate } from './dates'
import { EpisodesUnlocked } from './EpisodesUnlocked'
import { SeriesAutoUnlockSettings } from './SeriesAutoUnlockSettings'

jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))

let respond: (path: string) => Promise<Response> | Response
const later = () => {
  let resolve: (response: Response) => void = () => {}
  const promise = new Promise<Response>((done) => {
    resolve = done
  })
  return { promise, resolve }
}

beforeEach(() => {
  jest.useFakeTimers()
  resetRetryQueue()
  queryClient.clear()
  store.dispatch(setUser({ userId: 'viewer' } as Parameters<typeof setUser>[0]))
  window.fetch = jest.fn(async (url: string) => respond(url)) as unknown as typeof fetch
})
const settle = () => act(() => jest.advanceTimersByTimeAsync(0))
function show(screenToShow: React.ReactElement) {
  return render(
    <QueryClientProvider client={queryClient}>
      <Provider store={store}>{screenToShow}</Provider>
    </QueryClientProvider>,
  )
}

const withoutJoiners = (text: string) => text.replaceAll('\u2060', '').replace(/\s/g, ' ')

it('formats dates, with English months', () => {
  const time = new Date(2024, 2, 3, 9, 5).toISOString()
  const dates = [formatNumericDate(time), formatDayAndTime(time)]
  expect(dates.map(withoutJoiners)).toEqual(['2024.3.3 - 9:05', 'Mar 03 - 09:05'])
})

it.each([
  [-60_000, /^100 Rewards.*60 leftExpired: \w{3} \d\d$/],
  [60_000, /^100 Rewards.*60 leftExpires: \w{3} \d\d - \d\d:\d\d$/],
])('shows what is left of a grant that expires in %d ms', (expiresIn, text) => {
  const expires = new Date(Date.now() + expiresIn).toISOString()
  const grant = { id: 1, createdAt: expires, expires, initialBonus: 100, redeemedBonus: 40 }
  expect(withoutJoiners(show(<BonusTransaction transaction={grant} />).container.textContent ?? '')).toMatch(
    text,
  )
})

it('shows an error, an empty list, and languages that stay visible after a refetch', async () => {
  respond = () => Response.json({}, { status: 500 })
  const { container } = show(<EpisodesUnlocked />)
  await settle()
  screen.getByText('Something went wrong')

  const list = (...languages: (string | null)[]) => {
    const episodesUnlocked = languages.map((language, episodeId) => ({
      episodeId,
      episodeNumber: 4,
      language,
    }))
    respond = () => Response.json({ episodesUnlocked })
    void queryClient.refetchQueries()
    return settle()
  }
  await list()
  screen.getByText('No episodes unlocked yet')
  await list('en')
  screen.getByText('Episode 4')
  expect(container.textContent).not.toContain('EN - ')
  await list('en', 'de', null)
  screen.getByText('DE - Episode 4')
  screen.getByText('Episode 4')
  await list('en')
  expect(screen.queryByText('DE - Episode 4')).toBeNull()
  expect(container.textContent).toContain('EN - Episode 4')
})

it('shows no earlier error while the list loads again', async () => {
  respond = () => Response.json({}, { status: 500 })
  const { unmount } = show(<EpisodesUnlocked />)
  await settle()
  unmount()
  respond = () => later().promise
  show(<EpisodesUnlocked />)
  await settle()
  expect(screen.queryByText('Something went wrong')).toBeNull()
})

it.each([
  { name: 'Episodes Unlocked', Screen: EpisodesUnlocked, text: 'No episodes unlocked yet' },
  { name: 'Series on Auto-unlock', Screen: SeriesAutoUnlockSettings, text: 'No series started yet' },
])('loads "$name" automatically within 15 s after an outage', async ({ Screen, text }) => {
  respond = () => new Response('<html>Bad gateway</html>', { status: 502 })
  show(<Screen />)
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
  for (const outageMs of [3000, 240_000]) {
    await pass(outageMs)
    screen.getByText('Something went wrong')
  }
  respond = () => Response.json({ episodesUnlocked: [], seriesAutoUnlockSettings: [] })
  await pass(15_000)
  screen.getByText(text)
})

it('shows the choice during the request, and reverts only the switch whose request failed', async () => {
  const series = [1, 2].map((seriesId) => ({
    seriesId,
    seriesTitle: `Series ${seriesId}`,
    isAutoUnlock: null,
  }))
  const list = () => Response.json({ seriesAutoUnlockSettings: series })
  const changes = [later(), later(), later()]
  let sent = 0
  respond = (path) => (path.includes('update') ? (changes[sent++]?.promise as Promise<Response>) : list())
  show(<SeriesAutoUnlockSettings />)
  await settle()
  const choices = () => screen.getAllByRole<HTMLInputElement>('switch').map(({ checked }) => checked)
  const press = async (index: number) => {
    fireEvent.click(screen.getAllByRole('switch')[index] as HTMLElement)
    await settle()
    expect(sent).toBe(index + 1)
  }
  const saved = () =>
    [1, 2].map((seriesId) => store.getState().seriesProgress[seriesId]?.isAutoUnlock ?? null)

  await press(0)
  await press(1)
  expect(choices()).toEqual([true, true])
  expect(saved()).toEqual([null, null])

  // The response to an older request for the list arrives after the change, and must not revert it.
  const old = later()
  respond = (path) =>
    path.includes('update') ? (changes[sent++]?.promise as Promise<Response>) : old.promise
  void queryClient.refetchQueries()
  changes[1]?.resolve(Response.json('Saved', { status: 201 }))
  await settle()
  expect(saved()).toEqual([null, true])
  old.resolve(list())
  changes[0]?.resolve(Response.json({}, { status: 500 }))
  await settle()
  expect(choices()).toEqual([false, true])
  expect(saved()).toEqual([null, true])
})

it.each([
  { seriesId: 3, lastStatus: 201, stored: false },
  { seriesId: 4, lastStatus: 500, stored: true },
])(
  'sends choices for a series one after another, and passes $stored to the player if the last status is $lastStatus',
  async ({ seriesId, lastStatus, stored }) => {
    const changes = [later(), later()]
    const sent: boolean[] = []
    respond = (path) =>
      path.includes('update')
        ? (changes[sent.length - 1]?.promise as Promise<Response>)
        : Response.json({ seriesAutoUnlockSettings: [{ seriesId, seriesTitle: '', isAutoUnlock: null }] })
    window.fetch = jest.fn(async (url: string, { body }: RequestInit) => {
      if (url.includes('update')) sent.push(JSON.parse(String(body)).autoUnlock)
      return respond(url)
    }) as unknown as typeof fetch
    const choices: unknown[] = []
    const stop = store.subscribe(() => choices.push(store.getState().seriesProgress[seriesId]?.isAutoUnlock))
    show(<SeriesAutoUnlockSettings />)
    await settle()
    fireEvent.click(screen.getByRole('switch'))
    await settle()
    expect(sent).toEqual([true])
    fireEvent.click(screen.getByRole('switch'))
    changes[0]?.resolve(Response.json('Saved', { status: 201 }))
    await settle()
    expect(sent).toEqual([true, false])
    expect(screen.getByRole<HTMLInputElement>('switch').checked).toBe(false)
    changes[1]?.resolve(Response.json('Saved', { status: lastStatus }))
    await settle()
    expect(screen.getByRole<HTMLInputElement>('switch').checked).toBe(stored)
    expect(choices).toContain(stored)
    expect(choices).not.toContain(!stored)
    stop()
  },
)
