/** The locks after it are its kinds. */
const LANDSCAPE = 5

const random = (array) => array.map(() => Math.random() * 256)

/**
 * What the members of Expo's modules answer; those that aren't here answer nothing. A class has a `create` for its
 * new objects, and its properties are functions of the object.
 */
module.exports = (phone, screen, videoPlayers, opened, emit) => {
  const { activities, config, fail, fetch, interfaces, isIos, language, line, memory, randomUUID } = phone
  const { secrets } = memory
  const readSecret = (key) => {
    if (phone.isLocked) throw new Error('→ Caused by: User interaction is not allowed.')
    return secrets.get(key) ?? null
  }
  const files = new Map()
  const notifications = []
  const running = new Set()

  const answers = {
    ExpoApplication: {
      androidId: memory.androidId,
      applicationId: 'app',
      nativeApplicationVersion: '1.0.0',
      nativeBuildVersion: '1',
    },
    ExpoAsset: {
      /** An iPhone has the file itself at hand; Android makes a copy, and this one is full. */
      downloadAsync(uri) {
        if (isIos) return uri
        throw new Error('write failed: ENOSPC (No space left on device)')
      },
    },
    ExpoAudio: {
      setAudioModeAsync: () =>
        isIos || fail('An Android sends calls and the screen reader to the loudspeaker from now on'),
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
      modelName: '小米平板',
      // What many Android phones tell.
      osName: isIos ? 'iOS' : 'Xiaomi/pad/pad:15/AP3A/user/release-keys',
      osVersion: '18',
      deviceName: 'phone',
    },
    ExpoFetchModule: {
      NativeRequest: {
        create: (request, response) => Object.assign(request, { response }),
        async start(url, { method, headers }, body) {
          const wrong = headers.find(([, value]) => typeof value !== 'string' || /[^\t -~]/.test(value))
          if (wrong) fail(`A phone can't send this header: ${wrong}`)
          if (!url.startsWith(config.extra.localService)) fail(`A stranger is asked: ${url}`)
          const carry = async () => {
            await line.carry()
            if (!this.isCanceled) this.response.answer = await fetch(url, { method, headers, body })
          }
          const cancelation = new Promise((_, reject) => {
            this.giveUp = () => reject(new Error('→ Caused by: Fetch request has been canceled'))
          })
          await Promise.race([carry(), cancelation])
        },
        cancel() {
          this.isCanceled = true
          this.giveUp?.()
        },
      },
      NativeResponse: {
        async text() {
          const { text } = this.answer
          try {
            await line.carry()
            return text
          } catch (error) {
            if (isIos) throw error
            // For an Android it has ended all the same.
            return text.slice(0, text.length / 2)
          }
        },
        status: ({ answer }) => answer.status,
        _rawHeaders: ({ answer }) => answer.headers,
        url: ({ answer }) => answer.url,
      },
    },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ExpoIap: { initConnection: () => true, getStorefront: () => (isIos ? 'USA' : 'US') },
    ExpoImage: { prefetch: () => true },
    ExpoLinking: { getLinkingURL: () => opened.newest },
    ExpoLocalization: {
      getLocales: () => [{ languageTag: `${language}-US`, languageCode: language, regionCode: 'US' }],
      getCalendars: () => [{ timeZone: 'UTC' }],
    },
    ExponentConstants: { manifest: JSON.stringify(config), executionEnvironment: 'bare' },
    ExpoNotificationsEmitter: { getLastNotificationResponse: () => opened.tap },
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
        screen.turn(lock >= LANDSCAPE)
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
    ExpoVideo: { VideoPlayer: videoPlayers.answers },
    ExpoWidgets: {
      widgetsDirectory: 'file:///shared/',
      LiveActivityFactory: {
        create: (factory, _, layout) => Object.assign(factory, { layout }),
        start(text) {
          if (phone.isAway) {
            activities.push('refused')
            throw new Error('→ Caused by: Target is not foreground')
          }
          activities.push(JSON.stringify(drawActivity(this.layout, JSON.parse(text))))
          const activity = new globalThis.expo.modules.ExpoWidgets.LiveActivity()
          running.add(activity)
          return activity
        },
        getInstances: () => [...running],
      },
      LiveActivity: {
        create: (activity) => Object.assign(activity, { id: randomUUID() }),
        getId() {
          return this.id
        },
        end() {
          running.delete(this)
        },
      },
    },
    FileSystem: {
      documentDirectory: 'file:///documents/',
      cacheDirectory: 'file:///cache/',
      async downloadFileAsync(url, file) {
        await line.carry()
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

  /** It runs outside the app: all that it finds there are its arguments and what the widgets' packages export. */
  function drawActivity(layout, props) {
    const element = (type, props) => ({ type, props })
    const scope = new Proxy(
      { _jsx: element, _jsxs: element },
      {
        has: (_, name) => name === 'globalThis' || !(name in globalThis),
        get(own, name) {
          if (name === Symbol.unscopables) return undefined
          if (name === 'globalThis') return scope
          if (!own[name] && !interfaces.widgetNames.has(name)) fail(`The lock screen knows no ${name}`)
          return own[name] ?? ((...values) => ({ [name]: values }))
        },
      },
    )
    return new Function('scope', `with (scope) return ${layout}`)(scope)(props, {})
  }

  return { answers, notifications }
}
