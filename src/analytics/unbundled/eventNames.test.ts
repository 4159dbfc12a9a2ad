import { TrackingEventName } from './eventNames'

test('names are spelt as the analytics service does', () => {
  expect(TrackingEventName).toMatchObject({
    Branch: 'Branch',
    ConversionValueUpdatedCallbackRecveived: 'Conversion value updated callback recveived',
    TryToUnlockEpisodeFailed: 'UnlockNextEpisode: Try to unlock episode failed: Client,',
    ProseParagraphShown: 'prose paragraph shown',
    OfflineUIStoreMount: 'Offline UI Store Mount',
  })
})
