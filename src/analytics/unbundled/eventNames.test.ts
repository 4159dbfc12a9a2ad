import { TrackingEventName } from './eventNames'

test('the catalogue has every name, spelt as the analytics service does', () => {
  expect(Object.keys(TrackingEventName)).toHaveLength(108)
  expect(TrackingEventName).toMatchObject({
    Branch: 'Branch',
    ConversionValueUpdatedCallbackRecveived: 'Conversion value updated callback recveived',
    TryToUnlockEpisodeFailed: 'UnlockNextEpisode: Try to unlock episode failed: Client,',
    ProseParagraphShown: 'prose paragraph shown',
    OfflineUIStoreMount: 'Offline UI Store Mount',
  })
})
