import { readFileSync, renameSync, writeFileSync } from 'node:fs'
import type { ExpoConfig } from 'expo/config'
import { type Mod, withAppBuildGradle, withDangerousMod, withProjectBuildGradle } from 'expo/config-plugins'
import type { BuildSettings, PerStage } from './src/platform/manifest'

// Every setting is an environment variable. With none set, the build talks to the local service alone.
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
  overrideOrvaneEndpoint: process.env.ORVANE_ENDPOINT,
  localService: setting('LOCAL_SERVICE', 'http://localhost:8787'),
  orvaneServer: perStage('ORVANE_SERVER'),
  // Each pull request's server has a name of its own before this one.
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
      legalPages: setting('MORVELATV_SITE', 'https://www.morvelatv.example'),
      support: setting('MORVELATV_SUPPORT', 'https://support.morvelatv.example'),
      links: setting('MORVELATV_LINKS', 'https://morvelatv.app.links.example'),
    },
    dusklyre: {
      legalPages: setting('DUSKLYRE_SITE', 'https://www.dusklyre.example'),
      support: setting('DUSKLYRE_SUPPORT', 'https://support.dusklyre.example'),
      links: setting('DUSKLYRE_LINKS', 'https://dusklyre.app.links.example'),
    },
  },
  pages: {
    dailyPuzzle: setting('DAILY_PUZZLE_PAGE', 'https://puzzle.morvelatv.example'),
    helpCentre: setting('HELP_CENTRE_PAGE', 'https://www.morvelatv.example/help-center'),
    userCalls: setting('USER_CALLS_PAGE', '/calls'),
    reader: setting('READER_SITE', '/reader'),
    readerDownload: setting('READER_LINKS', '/reader'),
    liveActivityLink: setting('LIVE_ACTIVITY_LINK', 'https://morvelatv.app.links.example/live'),
  },
}

// Uploads what turns crash reports into readable ones; the build takes its key from SENTRY_AUTH_TOKEN.
const errorService: ExpoConfig['plugins'] = process.env.SENTRY_ORG
  ? [
      [
        '@sentry/react-native/expo',
        {
          organization: process.env.SENTRY_ORG,
          project: process.env.SENTRY_PROJECT,
          url: process.env.SENTRY_URL,
        },
      ],
    ]
  : []

const branchHost = new URL(extra.flavours[appName].links).host
/** The hosts of web links that open the app. */
const linkHosts = [branchHost, extra.adjust.shortLinkHost, extra.iterable.trackedLinkHost]

const config: ExpoConfig = {
  name: flavour.displayName,
  slug: appName,
  version: '1.0.0',
  scheme: appName,
  orientation: 'portrait',
  // The app is always dark; it tells and follows the phone's own style in the system's dialogs.
  userInterfaceStyle: 'automatic',
  backgroundColor: background,
  icon: './src/assets/images/icon.png',
  ios: {
    bundleIdentifier: flavour.appId,
    buildNumber,
    supportsTablet: true,
    // An iPad lets only an app that fills the screen lock its orientation.
    requireFullScreen: true,
    usesAppleSignIn: true,
    associatedDomains: linkHosts.map((host) => `applinks:${host}`),
  },
  android: {
    package: flavour.appId,
    adaptiveIcon: { foregroundImage: './src/assets/images/adaptive-icon.png', backgroundColor: background },
    versionCode: Number(buildNumber),
    // The template asks for them in every build.
    blockedPermissions: [
      'android.permission.SYSTEM_ALERT_WINDOW',
      'android.permission.READ_EXTERNAL_STORAGE',
      'android.permission.WRITE_EXTERNAL_STORAGE',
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
    ['expo-router', { sitemap: false }],
    'expo-apple-authentication',
    [
      'expo-audio',
      { microphonePermission: false, recordAudioAndroid: false, enableBackgroundPlayback: false },
    ],
    [
      'expo-notifications',
      {
        icon: './src/assets/images/notification-icon.png',
        color: '#ea3694',
        enableBackgroundRemoteNotifications: true,
        mode: environment === 'local' ? 'development' : 'production',
      },
    ],
    ['expo-screen-orientation', { initialOrientation: 'PORTRAIT' }],
    // Apple wants a reason for reading the phone's motion, though no viewer is ever asked for a mere shake.
    'expo-sensors',
    ['expo-secure-store', { faceIDPermission: false }],
    [
      'expo-splash-screen',
      { backgroundColor: background, image: './src/assets/images/splash.png', imageWidth: 160 },
    ],
    [
      'expo-tracking-transparency',
      { userTrackingPermission: 'This tells us which advertisements bring viewers to their series.' },
    ],
    ['expo-video', { supportsPictureInPicture: true }],
    ...errorService,
  ],
  experiments: { typedRoutes: true },
  extra,
}

// Google sends the iPhone's viewer back through an address that is its client id, turned round.
const googleClientId = extra.firebaseIosClientId[environment === 'production' ? 'production' : 'staging']
if (googleClientId) {
  const iosUrlScheme = googleClientId.split('.').reverse().join('.')
  config.plugins?.push(['@react-native-google-signin/google-signin', { iosUrlScheme }])
}

if (extra.branchKey) {
  const settings = { apiKey: extra.branchKey, iosUniversalLinkDomains: [branchHost] }
  config.plugins?.push(['@config-plugins/react-native-branch', settings])
}

// With it the attribution service can read Google's advertising id.
const configWithAdId = withAppBuildGradle(config, (project) => {
  project.modResults.contents += `
dependencies { implementation("com.google.android.gms:play-services-ads-identifier:18.1.0") }
`
  return project
})

// react-native-onetrust-cmp's build file reads a property that Gradle 9 took away, with which no build would begin.
const configForGradle = withProjectBuildGradle(configWithAdId, (project) => {
  project.modResults.contents += `
subprojects {
  tasks.withType(JavaCompile).configureEach { ext.destinationDir = destinationDirectory }
}
`
  return project
})

/**
 * @iterable/react-native-sdk 2.2.1 describes itself with a type that React Native's code generator no longer reads, and
 * no build would begin. The generated code is the same without it.
 */
const mendCrmSdk: Mod = (project) => {
  const file = require
    .resolve('@iterable/react-native-sdk/package.json')
    .replace('package.json', 'src/api/NativeRNIterableAPI.ts')
  const text = readFileSync(file, 'utf8').replaceAll(' | string[] }', ' }')
  // Copies of the file may be linked: it is replaced, not changed.
  writeFileSync(`${file}.new`, text)
  renameSync(`${file}.new`, file)
  return project
}

export default withDangerousMod(withDangerousMod(configForGradle, ['android', mendCrmSdk]), [
  'ios',
  mendCrmSdk,
])
