import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { trackingService } from './trackingService'
import { registerNewVisit, resolveVisitorInfo, sendVisitEvent } from './visits'

const uuid = /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/

it('returns the same visitor id, even for concurrent calls and if the storage fails', async () => {
  const save = jest.spyOn(secureStorage, 'save').mockResolvedValue()
  const [first, second] = await Promise.all([resolveVisitorInfo(), resolveVisitorInfo()])
  const third = await resolveVisitorInfo()
  expect(first.visitorId).toMatch(uuid)
  expect([second.visitorId, third.visitorId]).toEqual([first.visitorId, first.visitorId])
  expect(new Set([first.visitId, second.visitId, third.visitId]).size).toBe(3)

  save.mockRestore()
  await secureStorage.save('visitorId', 'saved earlier')
  expect((await resolveVisitorInfo()).visitorId).toBe('saved earlier')
})

it('tracks a new visit with a new id, but only after the first visit', () => {
  const events: unknown[] = []
  const stop = trackingService.on('trackEvent', (event) => events.push(event))
  registerNewVisit()
  expect(events).toEqual([])
  sendVisitEvent()
  events.length = 0
  registerNewVisit()
  stop()
  const { visitId } = store.getState().persistedLocalData.visitorInfo
  expect(visitId).toMatch(uuid)
  expect(trackingService.metadata.visitId).toBe(visitId)
  expect(events).toMatchObject([
    { name: 'visit_id-registered_new', payload: { newVisitId: visitId } },
    { kind: 'Visit' },
  ])
})
