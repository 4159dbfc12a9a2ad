import { type ErrorReport, setErrorReporter } from '../reportError'
import { type LocalStorageKey, localStorage, storageInstance } from './localStorage'
import { MASK, secureStorage } from './secureStorage'

let reports: ErrorReport[]

beforeEach(() => {
  window.localStorage.clear()
  reports = []
  setErrorReporter((report) => reports.push(report))
})

const failStorage = (operation: 'getItem' | 'setItem' | 'removeItem') =>
  jest.spyOn(Storage.prototype, operation).mockImplementation(() => {
    throw new Error('storage is broken')
  })

describe('localStorage', () => {
  it.each([
    ['a boolean', 'devMenuUnlocked', false],
    ['a number', 'countdownDevOverrideSeconds', 0],
    ['a string', 'orvaneServerUrl', ''],
    ['a numeric string', 'adjustAttributionSeriesSlug', '12'],
    ['a list', 'accountVerifiedModalShownToUserIds', ['a', 'b, "c"']],
  ] as const)('saves, returns and removes %s', (_, key, value) => {
    expect(localStorage.get(key)).toBeUndefined()
    localStorage.save(key, value as never)
    expect(localStorage.get(key)).toEqual(value)
    localStorage.remove(key)
    expect(localStorage.get(key)).toBeUndefined()
    expect(reports).toEqual([])
  })

  it.each<[string, LocalStorageKey, number | string]>([
    ['NaN', 'actualScreenHeight', Number.NaN],
    ['a list with invalid JSON', 'accountVerifiedModalShownToUserIds', '["a"'],
    ['a list with items of another type', 'accountVerifiedModalShownToUserIds', '[1]'],
  ])('reports and deletes %s', (_, key, stored) => {
    storageInstance.set(key, stored)
    expect(localStorage.get(key)).toBeUndefined()
    expect(localStorage.get(key)).toBeUndefined()
    expect(reports).toEqual([
      expect.objectContaining({
        name: 'LocalStorageGetError',
        context: { extra: { key, message: 'stored value failed schema validation' } },
      }),
    ])
  })

  it('reports errors instead of throwing them', () => {
    localStorage.save('devMenuUnlocked', true)
    for (const operation of ['getItem', 'setItem', 'removeItem'] as const) failStorage(operation)

    localStorage.save('devMenuUnlocked', false)
    expect(localStorage.get('devMenuUnlocked')).toBeUndefined()
    expect(reports.map((report) => report.name)).toEqual([
      'LocalStorageSaveError',
      'LocalStorageGetError',
      'LocalStorageRemoveError',
    ])
  })
})

describe('secureStorage', () => {
  it('masks the developer password when listing, and keeps it when clearing', async () => {
    await secureStorage.save('devMenuPassword', 'open sesame')
    await secureStorage.save('didCompleteOnboarding', false)
    await secureStorage.save('userId', 'u1')
    expect(await secureStorage.getAllSecureStorageItems()).toEqual([
      { key: 'userId', value: 'u1' },
      { key: 'didCompleteOnboarding', value: false },
      { key: 'devMenuPassword', value: MASK },
    ])
    expect(JSON.stringify({ ...window.localStorage })).not.toContain('open sesame')

    await secureStorage.clearAllSecureStorageItems()
    expect(await secureStorage.getAllSecureStorageItems()).toHaveLength(1)
    expect(await secureStorage.get('devMenuPassword')).toBe('open sesame')
  })

  it('returns undefined for a value of another type', async () => {
    await secureStorage.save('didCompleteOnboarding', 'perhaps' as never)
    expect(await secureStorage.get('didCompleteOnboarding')).toBeUndefined()
  })

  it('reports errors without the value, and keeps a value that it fails to read', async () => {
    await secureStorage.save('pushToken', 'token-1')
    failStorage('setItem')
    await secureStorage.save('pushToken', 'token-2')
    const broken = failStorage('getItem')
    expect(await secureStorage.get('pushToken')).toBeUndefined()
    broken.mockRestore()
    expect(await secureStorage.get('pushToken')).toBe('token-1')

    expect(reports.map((report) => report.name)).toEqual(['SecureStorageSaveError', 'SecureStorageGetError'])
    for (const { error, context } of reports) {
      expect(`${error} ${JSON.stringify(context)}`).not.toContain('token-')
    }
  })
})
