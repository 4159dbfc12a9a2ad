import {
  acceptAllConsent,
  declineAllConsent,
  getConsentStatusForCategory,
  initializeOneTrustSDK,
  subscribeToConsentChanges,
} from './consentSdk'

it('stores a refusal on a full device by deleting cached responses', async () => {
  window.fetch = async () => ({ ok: true, json: async () => ({ categories: [{ id: 'C0003' }] }) }) as Response
  await initializeOneTrustSDK({ storageLocation: '', appId: '', language: 'en' })
  await acceptAllConsent()
  const onChange = jest.fn()
  subscribeToConsentChanges([], onChange)

  const cachedResponse = 'default:REACT_QUERY_OFFLINE_CACHE:["shelves"]'
  window.localStorage.setItem(cachedResponse, '{}')
  const { setItem } = Storage.prototype
  jest.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (this.getItem(cachedResponse)) throw new DOMException('full', 'QuotaExceededError')
    setItem.call(this, key, value)
  })
  await declineAllConsent()
  expect(onChange).toHaveBeenCalledWith('C0003', false)
  expect(await getConsentStatusForCategory('C0003')).toBe(false)
})
