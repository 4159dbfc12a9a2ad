const random = (array) => array.map(() => Math.random() * 256)

/**
 * What the members of Expo's modules answer; those that aren't here answer nothing. A class has a `create` for its
 * new objects, and its properties are functions of the object.
 */
module.exports = ({ config, fail, fetch, isIos, played, randomUUID, startTimer }) => {
  const secrets = new Map()
  const files = new Map()

  return {
    ExpoApplication: {
      androidId: randomUUID(),
      applicationId: 'app',
      nativeApplicationVersion: '1.0.0',
      nativeBuildVersion: '1',
    },
    ExpoAsset: { downloadAsync: (uri) => `file:///cache/${uri}` },
    ExpoCrypto: {
      randomUUID,
      getRandomValues: (array) => array.set(random(array)),
      getRandomBytes: (count) => random(new Uint8Array(count)),
    },
    ExpoDevice: {
      isDevice: true,
      deviceType: 1,
      brand: 'brand',
      modelName: 'model',
      osName: isIos ? 'iOS' : 'Android',
      osVersion: '18',
      deviceName: 'phone',
    },
    ExpoFetchModule: {
      NativeRequest: {
        create: (request, response) => Object.assign(request, { response }),
        async start(url, { method, headers }, body) {
          const wrong = headers.find(([, value]) => typeof value !== 'string' || /[^\t -~]/.test(value))
          if (wrong) fail(`A phone can't send this header: ${wrong}`)
          this.response.answer = await fetch(url, { method, headers, body })
        },
      },
      NativeResponse: {
        text() {
          return this.answer.text
        },
        status: ({ answer }) => answer.status,
        _rawHeaders: ({ answer }) => answer.headers,
        url: ({ answer }) => answer.url,
      },
    },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ExpoIap: { initConnection: () => true, getStorefront: () => (isIos ? 'USA' : 'US') },
    ExpoImage: { prefetch: () => true },
    ExpoLinking: { getLinkingURL: () => null },
    ExpoLocalization: {
      getLocales: () => [{ languageTag: 'en-US', languageCode: 'en', regionCode: 'US' }],
      getCalendars: () => [{ timeZone: 'UTC' }],
    },
    ExponentConstants: { manifest: JSON.stringify(config), executionEnvironment: 'bare' },
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: () => ({ granted: false, canAskAgain: true }),
      requestPermissionsAsync: () => ({ granted: false }),
    },
    ExpoSecureStore: {
      getValueWithKeyAsync: (key) => secrets.get(key) ?? null,
      getValueWithKeySync: (key) => secrets.get(key) ?? null,
      setValueWithKeyAsync: (value, key) => void secrets.set(key, value),
      setValueWithKeySync: (value, key) => void secrets.set(key, value),
      deleteValueWithKeyAsync: (key) => void secrets.delete(key),
    },
    ExpoVideo: {
      VideoPlayer: {
        create: (player) => Object.assign(player, { isOn: false, clip: null }),
        playing: ({ isOn }) => isOn,
        currentTime: () => 0,
        duration: ({ clip }) => (clip ? 60 : 0),
        play() {
          if (!this.isOn && this.clip) played.push(this.clip)
          this.isOn = true
          startTimer(() => this.emit('playingChange', { isPlaying: true }))
        },
        pause() {
          this.isOn = false
        },
        replaceAsync(source) {
          this.clip = source?.uri ?? source
          startTimer(() => this.emit('statusChange', { status: 'loading' }))
          startTimer(() => this.emit('statusChange', { status: 'readyToPlay' }), 30)
        },
      },
    },
    FileSystem: {
      documentDirectory: 'file:///documents/',
      cacheDirectory: 'file:///cache/',
      async downloadFileAsync(url, file) {
        files.set(file.path, (await fetch(url, { method: 'GET' })).text)
        return file.path
      },
      FileSystemFile: {
        create: (file, path) => Object.assign(file, { path }),
        uri: ({ path }) => path,
        exists: ({ path }) => files.has(path),
        text() {
          return files.get(this.path)
        },
        delete() {
          files.delete(this.path)
        },
      },
    },
  }
}
