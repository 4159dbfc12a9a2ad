import type { ExpoConfig } from 'expo/config'
import trackingReasonTexts from './config/trackingReasons.json'
import type { LanguageCode } from './src/contract/languageCodes'
import type { BuildSettings, PerStage } from './src/platform/device/manifest'

// Every setting is an environment variable. If none is set, the app only uses the local service.
const setting = (name: string, fallback = '') => process.env[name] || fallback
const perStage = (name: string): PerStage => ({
  production: setting(`${name}_PRODUCTION`),
  staging: setting(`${name}_STAGING`),
})

const flavours = {
  morvelatv: { displayName: 'MorvelaTV', appId: 'com.morvelatv.app' },
  dusklyre: { displayName: 'Dusklyre', appId: 'com.dusklyre.app' },
}
const appName = setting('APP_NAME', 'morvelatv') as keyof typeof flavours
if (!(appName in flavours)) throw new Error(`APP_NAME must be one of: ${Object.keys(flavours).join(', ')}`)
const flavour = flavours[appName]

const environment = setting('APP_ENVIRONMENT', 'local')
const buildNumber = setting('BUILD_NUMBER', '1')
const background = '#171717'

const extra: BuildSettings = {
  appName,
  appId: flavour.appId,
  buildNumber,
  environment,
  isGptDriver: setting('GPT_DRIVER') === 'true',
  hasPictureInPicture: setting('PICTURE_IN_PICTURE', 'true') === 'true',
  overrideOrvaneEndpoint: process.env.ORVANE_ENDPOINT,
  localService: setting('LOCAL_SERVICE', 'http://localhost:8787'),
  orvaneServer: perStage('ORVANE_SERVER'),
  // Each pull request has a test server, whose address is a subdomain of this one.
  previewServers: setting('PREVIEW_SERVERS', 'preview.orvane.example'),
  unleash: { server: setting('UNLEASH_SERVER'), clientToken: perStage('UNLEASH_CLIENT_TOKEN') },
  analyticsServer: setting('ANALYTICS_SERVER'),
  firebase: {
    apiKey: setting('FIREBASE_API_KEY', 'demo'),
    authDomain: setting('FIREBASE_AUTH_DOMAIN', 'demo-morvelatv.firebaseapp.com'),
    projectId: setting('FIREBASE_PROJECT_ID', 'demo-morvelatv'),
    appId: setting('FIREBASE_APP_ID', 'demo'),
  },
  authEmulator: environment === 'local' ? setting('AUTH_EMULATOR') : undefined,
  firebaseWebClientId: perStage('FIREBASE_WEB_CLIENT_ID'),
  firebaseIosClientId: perStage('FIREBASE_IOS_CLIENT_ID'),
  isIterableEnabled: setting('ITERABLE_ENABLED', 'true') === 'true',
  iterable: {
    server: setting('ITERABLE_SERVER'),
    apiKey: perStage('ITERABLE_API_KEY'),
    trackedLinkHost: setting('ITERABLE_LINK_HOST', 'links.crm.example'),
  },
  adjust: {
    appToken: setting('ADJUST_APP_TOKEN'),
    eventTokens: {
      userRegistered: setting('ADJUST_EVENT_USER_REGISTERED'),
      viewContent: setting('ADJUST_EVENT_VIEW_CONTENT'),
    },
    shortLinkHost: setting('ADJUST_LINK_HOST', 'go.attribution.example'),
  },
  branchKey: setting('BRANCH_KEY'),
  branchLinkHost: setting('BRANCH_LINK_HOST', 'app.links.example'),
  oneTrust: {
    appId: {
      [environment]: { android: setting('ONETRUST_APP_ID_ANDROID'), ios: setting('ONETRUST_APP_ID_IOS') },
    },
    storageLocation: setting('ONETRUST_STORAGE_LOCATION'),
  },
  sentryDsn: setting('SENTRY_DSN'),
  eas: { projectId: setting('EAS_PROJECT_ID') },
  appStoreUrl: setting('APP_STORE_URL', 'https://apps.apple.com'),
  googlePlayUrl: setting('GOOGLE_PLAY_URL', `https://play.google.com/store/apps/details?id=${flavour.appId}`),
  flavours: {
    morvelatv: {
      legalPages: setting('MORVELATV_SITE'),
      support: setting('MORVELATV_SUPPORT'),
      links: setting('MORVELATV_LINKS', 'https://morvelatv.app.links.example'),
    },
    dusklyre: {
      legalPages: setting('DUSKLYRE_SITE'),
      support: setting('DUSKLYRE_SUPPORT'),
      links: setting('DUSKLYRE_LINKS', 'https://dusklyre.app.links.example'),
    },
  },
  pages: {
    dailyPuzzle: setting('DAILY_PUZZLE_PAGE', '/puzzle'),
    helpCentre: setting('HELP_CENTRE_PAGE', '/help-center'),
    userCalls: setting('USER_CALLS_PAGE', '/calls'),
    reader: setting('READER_SITE', '/reader'),
    readerDownload: setting('READER_LINKS', '/reader'),
    liveActivityLink: setting('LIVE_ACTIVITY_LINK', 'https://morvelatv.app.links.example/live'),
  },
}

const branchHost = new URL(extra.flavours[appName].links).host
/** Web links to these hosts open the app. */
const linkHosts = [branchHost, extra.adjust.shortLinkHost, extra.iterable.trackedLinkHost]

const trackingReasons: Record<LanguageCode, string> = trackingReasonTexts

/**
 * Whether R8 removes unused code from the Android app. Google Play requires this from February 2027 on. It is off until
 * a build with R8 has been tested on a phone.
 */
const shrinksAndroidApp = setting('ANDROID_SHRUNK') === 'true'

type Plugins = NonNullable<ExpoConfig['plugins']>
const pluginIf = (condition: unknown, plugin: Plugins[number]): Plugins => (condition ? [plugin] : [])

const googleClientId = extra.firebaseIosClientId[environment === 'production' ? 'production' : 'staging']
/** URL scheme with which Google's sign-in page opens the iPhone app again: the client ID with its parts reversed. */
const googleUrlScheme = googleClientId.split('.').reverse().join('.')

const config: ExpoConfig = {
  name: flavour.displayName,
  slug: appName,
  version: '1.0.0',
  scheme: appName,
  orientation: 'portrait',
  // The app itself is always dark. With "automatic", system dialogs follow the phone's colour scheme, and the app can
  // read that scheme to report it to analytics.
  userInterfaceStyle: 'automatic',
  backgroundColor: background,
  icon: './src/assets/images/icon.png',
  locales: Object.fromEntries(
    Object.entries(trackingReasons).map(([language, reason]) => [
      language,
      { ios: { NSUserTrackingUsageDescription: reason } },
    ]),
  ),
  ios: {
    bundleIdentifier: flavour.appId,
    buildNumber,
    supportsTablet: true,
    // Required to lock the orientation on iPads.
    requireFullScreen: true,
    usesAppleSignIn: true,
    associatedDomains: linkHosts.map((host) => `applinks:${host}`),
    config: { usesNonExemptEncryption: false },
    infoPlist: {
      // The App Store and the system settings show these as the languages of the app.
      CFBundleLocalizations: Object.keys(trackingReasons),
      // Iterable's SDK only opens links to the app's own screens if the app's URL scheme is listed here.
      LSApplicationQueriesSchemes: [appName],
    },
  },
  android: {
    package: flavour.appId,
    adaptiveIcon: { foregroundImage: './src/assets/images/adaptive-icon.png', backgroundColor: background },
    versionCode: Number(buildNumber),
    // Expo's template and some packages request these permissions, but the app doesn't need them.
    blockedPermissions: [
      'android.permission.SYSTEM_ALERT_WINDOW',
      'android.permission.READ_EXTERNAL_STORAGE',
      'android.permission.WRITE_EXTERNAL_STORAGE',
      'android.permission.ACTIVITY_RECOGNITION',
      'android.permission.WRITE_SETTINGS',
    ],
    googleServicesFile: process.env.GOOGLE_SERVICES_FILE,
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: linkHosts.map((host) => ({ scheme: 'https', host })),
      },
    ],
  },
  web: {
    output: 'single',
    bundler: 'metro',
    favicon: './src/assets/images/favicon.png',
    backgroundColor: background,
  },
  plugins: [
    // Plugins run in reverse order. The app's own plugins are listed first so that they run last: they change what the
    // others have written.
    './config/withCrmSdkFix',
    './config/withOneTrustGradleFix',
    './config/withAndroidFonts',
    './config/withReleaseKey',
    './config/withAdvertisingId',
    ...pluginIf(shrinksAndroidApp, './config/withAndroidShrinking'),
    './config/withPlainNavigationBar',
    './config/withTabletOrientation',
    './config/withoutActivityRestarts',
    './config/withoutOldIntents',
    './config/withOnePushReceiver',
    './config/withCrmNotificationStyle',
    './config/withPushEnvironment',
    ...pluginIf(extra.branchKey, './config/withDeferredLinkService'),
    './config/withWidgetPrivacyManifest',
    // iOS blocks this host of Adjust, the attribution service, if the viewer refuses to be tracked. Adjust's SDK then
    // uses another host.
    [
      './config/withPrivacyManifest',
      { trackingDomains: [setting('ADJUST_TRACKING_HOST', 'consent.adjust.com')] },
    ],

    ['expo-router', { sitemap: false }],
    'expo-apple-authentication',
    [
      'expo-audio',
      {
        // Apple requires a reason for using the microphone, because this package contains code that could record sound.
        microphonePermission: 'The app records nothing: it only plays sound.',
        recordAudioAndroid: false,
        enableBackgroundPlayback: false,
      },
    ],
    [
      'expo-notifications',
      {
        icon: './src/assets/images/notification-icon.png',
        color: '#ea3694',
        defaultChannel: 'default',
        enableBackgroundRemoteNotifications: true,
      },
    ],
    ['expo-screen-orientation', { initialOrientation: 'PORTRAIT' }],
    ['expo-sensors', { motionPermission: 'The app notices when you shake the phone.' }],
    ['expo-secure-store', { faceIDPermission: false }],
    [
      'expo-splash-screen',
      { backgroundColor: background, image: './src/assets/images/splash.png', imageWidth: 160 },
    ],
    ['expo-tracking-transparency', { userTrackingPermission: trackingReasons.en }],
    ['expo-video', { supportsPictureInPicture: extra.hasPictureInPicture }],
    [
      'expo-widgets',
      { bundleIdentifier: `${flavour.appId}.widgets`, groupIdentifier: `group.${flavour.appId}` },
    ],
    // iOS 27 terminates apps that were built with Xcode 27 and don't support scenes.
    ['expo-build-properties', { ios: { enableSceneSupport: true } }],
    // Uploads the source maps for crash reports. The build reads its key from SENTRY_AUTH_TOKEN.
    ...pluginIf(process.env.SENTRY_ORG, [
      '@sentry/react-native/expo',
      {
        organization: process.env.SENTRY_ORG,
        project: process.env.SENTRY_PROJECT,
        url: process.env.SENTRY_URL,
      },
    ]),
    ...pluginIf(googleClientId, [
      '@react-native-google-signin/google-signin',
      { iosUrlScheme: googleUrlScheme },
    ]),
    ...pluginIf(extra.branchKey, [
      '@config-plugins/react-native-branch',
      { apiKey: extra.branchKey, iosUniversalLinkDomains: [branchHost] },
    ]),
  ],
  experiments: { typedRoutes: true },
  extra,
}

export default config
