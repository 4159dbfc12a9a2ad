type Configuration = typeof import('./configuration')

/** Loads the configuration of a build with these environment variables. */
function buildWith(settings: Record<string, string>, displayName?: string) {
  const before = process.env
  process.env = { ...before, ...settings }
  try {
    let configuration: Configuration | undefined
    jest.isolateModules(() => {
      const { name, extra } = jest.requireActual('../../app.config').default
      jest.doMock('@/platform/device/manifest', () => ({
        displayName: displayName ?? name,
        buildSettings: extra,
      }))
      configuration = jest.requireActual<Configuration>('./configuration')
    })
    return configuration as Configuration
  } finally {
    process.env = before
  }
}

const keys = { ITERABLE_API_KEY_PRODUCTION: 'live', ITERABLE_API_KEY_STAGING: 'test' }

test.each([
  [{}, 'local', false, 'test', window.location.origin],
  [{ APP_ENVIRONMENT: 'staging' }, 'staging', false, 'test', undefined],
  [{ APP_ENVIRONMENT: 'production', AUTH_EMULATOR: '/emulator' }, 'production', true, 'live', undefined],
])('builds with %j for the environment %s', (settings, environment, isProduction, apiKey, authEmulator) => {
  const { appConfigVariables, forThisEnvironment, runtimeEnvVariables } = buildWith({ ...keys, ...settings })
  expect(runtimeEnvVariables).toMatchObject({ appName: 'morvelatv', environment, isProduction })
  expect(forThisEnvironment(appConfigVariables.iterable.apiKey)).toBe(apiKey)
  expect(appConfigVariables.authEmulator).toBe(authEmulator)
})

test.each([
  ['', window.location.origin],
  ['/events', `${window.location.origin}/events`],
  ['https://events.example', 'https://events.example'],
])('resolves the service address "%s" to %s', (ANALYTICS_SERVER, expected) => {
  expect(buildWith({ ANALYTICS_SERVER }).appConfigVariables.analyticsServer).toBe(expected)
})

test('uses the links of the flavour', () => {
  const { appSpecificData, runtimeEnvVariables } = buildWith({
    APP_NAME: 'dusklyre',
    DUSKLYRE_SITE: 'https://a.example',
    DUSKLYRE_SUPPORT: 'https://b.example',
    DUSKLYRE_LINKS: 'https://c.example',
  })
  expect(runtimeEnvVariables.appDisplayName).toBe('Dusklyre')
  expect(appSpecificData).toEqual({
    privacyPolicyUrl: 'https://a.example/privacy-policy',
    termsOfServiceUrl: 'https://a.example/terms',
    supportBaseUrl: 'https://b.example/hc/en-us',
    deferredDeepLinkBaseUrl: 'https://c.example',
  })
})

test('fails to build an unknown flavour', () => {
  expect(() => buildWith({ APP_NAME: 'other' })).toThrow('APP_NAME')
})

test('uses the display name morvelatv by default', () => {
  expect(buildWith({}, '').runtimeEnvVariables.appDisplayName).toBe('morvelatv')
})
