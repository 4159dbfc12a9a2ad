/** `OrientationLock.LANDSCAPE`. All higher numbers are landscape locks, too. */
const LANDSCAPE = 5

const random = (array) => array.map(() => Math.random() * 256)

/**
 * Implements the functions and properties of Expo's native modules whose values the app needs.
 *
 * In a class, `create` is the constructor, getters receive the object as an argument, and `setters` run when the app sets
 * a property.
 */
module.exports = (phone, screen, videoPlayers, launch, emit) => {
  const { config, connection, fail, fetch, interfaces, isIos, language, liveActivities, memory, randomUUID } =
    phone
  const { secrets } = memory
  const readSecret = (key) => {
    if (phone.isLocked) throw new Error('→ Caused by: User interaction is not allowed.')
    return secrets.get(key) ?? null
  }
  const files = new Map()
  const notifications = []
  const runningActivities = new Set()

  const modules = {
    ExpoApplication: {
      androidId: memory.androidId,
      applicationId: 'app',
      nativeApplicationVersion: '1.0.0',
      nativeBuildVersion: '1',
    },
    ExpoAsset: {
      /** Simulates a full disk on Android, which has to copy assets before it can read them. */
      downloadAsync(uri) {
        if (isIos) return uri
        throw new Error('write failed: ENOSPC (No space left on device)')
      },
    },
    ExpoAudio: {
      setAudioModeAsync: () =>
        isIos || fail('On Android this sends calls and the screen reader to the loudspeaker from now on'),
    },
    ExpoBadgeModule: {
      setBadgeCountAsync(count) {
        if (!isIos && count === 0) notifications.length = 0
      },
    },
    ExpoCrypto: {
      randomUUID,
      getRandomValues: (array) => array.set(random(array)),
      getRandomBytes: (count) => random(new Uint8Array(count)),
    },
    ExpoDevice: {
      isDevice: true,
      deviceType: 1,
      brand: 'brand',
      // Request headers can't contain these characters, so the app must encode the name.
      modelName: '小米平板',
      // Many Android phones report the name of their build instead of "Android".
      osName: isIos ? 'iOS' : 'Xiaomi/pad/pad:15/AP3A/user/release-keys',
      osVersion: '18',
      deviceName: 'phone',
    },
    ExpoFetchModule: {
      NativeRequest: {
        create: (request, response) => Object.assign(request, { response }),
        async start(url, { method, headers }, body) {
          const invalid = headers.find(([, value]) => typeof value !== 'string' || /[^\t -~]/.test(value))
          if (invalid) fail(`Phones can't send this header: ${invalid}`)
          if (!url.startsWith(config.extra.localService)) fail(`A request to an unknown server: ${url}`)
          const send = async () => {
            await connection.transfer()
            if (!this.isCanceled) this.response.received = await fetch(url, { method, headers, body })
          }
          const cancelation = new Promise((_, reject) => {
            this.rejectCanceled = () => reject(new Error('→ Caused by: Fetch request has been canceled'))
          })
          await Promise.race([send(), cancelation])
        },
        cancel() {
          this.isCanceled = true
          this.rejectCanceled?.()
        },
      },
      NativeResponse: {
        async text() {
          const { text } = this.received
          try {
            await connection.transfer()
            return text
          } catch (error) {
            if (isIos) throw error
            // When the connection is lost, Android returns a truncated body instead of an error.
            return text.slice(0, text.length / 2)
          }
        },
        status: ({ received }) => received.status,
        _rawHeaders: ({ received }) => received.headers,
        url: ({ received }) => received.url,
      },
    },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ExpoIap: { initConnection: () => true, getStorefront: () => (isIos ? 'USA' : 'US') },
    ExpoImage: { prefetch: () => true },
    ExpoLinking: {
      getLinkingURL: () => (launch.isLinkCleared ? null : launch.newestLink),
      clearInitialURL() {
        launch.isLinkCleared = true
      },
    },
    ExpoLocalization: {
      getLocales: () => [{ languageTag: `${language}-US`, languageCode: language, regionCode: 'US' }],
      getCalendars: () => [{ timeZone: 'UTC' }],
    },
    ExponentConstants: { manifest: JSON.stringify(config), executionEnvironment: 'bare' },
    ExpoNotificationsEmitter: { getLastNotificationResponse: () => launch.tappedPush },
    ExpoNotificationScheduler: {
      scheduleNotificationAsync(identifier, content) {
        notifications.push({ identifier, content, trigger: null })
        return identifier
      },
    },
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: () => ({ granted: false, canAskAgain: true }),
      requestPermissionsAsync: () => ({ granted: false }),
    },
    ExpoScreenOrientation: {
      lockAsync(lock) {
        screen.rotate(lock >= LANDSCAPE)
        emit('didUpdateDimensions', screen.readDimensions())
      },
    },
    ExpoSecureStore: {
      getValueWithKeyAsync: readSecret,
      getValueWithKeySync: readSecret,
      setValueWithKeyAsync: (value, key) => void secrets.set(key, value),
      setValueWithKeySync: (value, key) => void secrets.set(key, value),
      deleteValueWithKeyAsync: (key) => void secrets.delete(key),
    },
    ExpoVideo: { VideoPlayer: videoPlayers.VideoPlayer },
    ExpoWidgets: {
      widgetsDirectory: 'file:///shared/',
      LiveActivityFactory: {
        create: (factory, _, layout) => Object.assign(factory, { layout }),
        start(text) {
          if (phone.isInBackground) {
            liveActivities.push('refused')
            throw new Error('→ Caused by: Target is not foreground')
          }
          liveActivities.push(JSON.stringify(renderActivity(this.layout, JSON.parse(text))))
          const activity = new globalThis.expo.modules.ExpoWidgets.LiveActivity()
          runningActivities.add(activity)
          return activity
        },
        getInstances: () => [...runningActivities],
      },
      LiveActivity: {
        create: (activity) => Object.assign(activity, { id: randomUUID() }),
        getId() {
          return this.id
        },
        end() {
          runningActivities.delete(this)
        },
      },
    },
    FileSystem: {
      documentDirectory: 'file:///documents/',
      cacheDirectory: 'file:///cache/',
      async downloadFileAsync(url, file) {
        await connection.transfer()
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
          if (!files.delete(this.path)) throw new Error(`→ Caused by: ${this.path} does not exist`)
        },
      },
    },
  }

  /**
   * Renders a live activity like the lock screen does. There, the layout's source code can only use its arguments and
   * the exports of the widget packages.
   */
  function renderActivity(layout, props) {
    const createElement = (type, elementProps) => ({ type, props: elementProps })
    const scope = new Proxy(
      { _jsx: createElement, _jsxs: createElement },
      {
        has: (_, name) => name === 'globalThis' || !(name in globalThis),
        get(own, name) {
          if (name === Symbol.unscopables) return undefined
          if (name === 'globalThis') return scope
          if (!own[name] && !interfaces.widgetNames.has(name))
            fail(`The live activity uses ${name}, which doesn't exist on the lock screen`)
          return own[name] ?? ((...values) => ({ [name]: values }))
        },
      },
    )
    return new Function('scope', `with (scope) return ${layout}`)(scope)(props, {})
  }

  return { modules, notifications }
}
