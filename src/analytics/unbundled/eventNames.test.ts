import { TrackingEventName } from './eventNames'

test('uses the spelling of the analytics service', () => {
  expect(TrackingEventName).toMatchObject({
    Branch: 'Branch',
    ConversionValueUpdatedCallbackRecveived: 'Conversion value updated callback recveived',
    TryToUnlockEpisodeFailed: 'UnlockNextEpisode: Try to unlock episode failed: Client,',
    ProseParagraphShown: 'prose paragraph shown',
    OfflineUIStoreMount: 'Offline UI Store Mount',
  })
})
