import { copyFileSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { ExpoConfig } from 'expo/config'
import {
  AndroidConfig,
  CodeGenerator,
  IOSConfig,
  type Mod,
  withAndroidManifest,
  withAndroidStyles,
  withAppBuildGradle,
  withDangerousMod,
  withEntitlementsPlist,
  withMainActivity,
  withProjectBuildGradle,
  withXcodeProject,
} from 'expo/config-plugins'
import type { LanguageCode } from './src/contract/languageCodes'
import type { BuildSettings, PerStage } from './src/platform/device/manifest'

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
  hasPictureInPicture: setting('PICTURE_IN_PICTURE', 'true') === 'true',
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

/** What the app, its packages and the lock screen read of an iPhone, and why, by Apple's numbers. */
const reasonsForReading = {
  UserDefaults: ['CA92.1', '1C8F.1'],
  FileTimestamp: ['C617.1'],
  DiskSpace: ['E174.1'],
  SystemBootTime: ['35F9.1'],
}

/**
 * Google Play wants large apps shrunk and renamed from February 2027 on. Nobody has started such a build yet, so it is
 * off: the rules name what the packages look for by its name.
 */
const isShrunk = setting('ANDROID_SHRUNK') === 'true'
const keptNames = `
-keepattributes SourceFile,LineNumberTable
-keep class expo.modules.ExpoModulesPackageList { *; }
-keep class expo.modules.kotlin.records.** { *; }
-keep class expo.modules.adapters.react.apploader.RNHeadlessAppLoader { *; }
-keep class com.adjust.sdk.** { *; }
-keep class com.android.installreferrer.** { *; }
-keep class com.google.android.gms.ads.identifier.** { *; }
-keep class com.google.android.gms.common.ConnectionResult { int SUCCESS; }
-keepnames class com.swmansion.gesturehandler.react.RNGestureHandlerModule
-keepnames class com.swmansion.rnscreens.ScreenStackFragment`

const branchHost = new URL(extra.flavours[appName].links).host
/** The hosts of web links that open the app. */
const linkHosts = [branchHost, extra.adjust.shortLinkHost, extra.iterable.trackedLinkHost]

/** What the app itself collects, for Apple; the SDKs of other services tell their own share. */
const collectedData = (type: string, ...purposes: string[]) => ({
  NSPrivacyCollectedDataType: `NSPrivacyCollectedDataType${type}`,
  NSPrivacyCollectedDataTypeLinked: true,
  NSPrivacyCollectedDataTypeTracking: false,
  NSPrivacyCollectedDataTypePurposes: purposes.map((name) => `NSPrivacyCollectedDataTypePurpose${name}`),
})

/** What the attribution service passes on to advertising partners, who know the viewer from other apps. */
const trackedData = (type: string, ...purposes: string[]) => ({
  ...collectedData(type, 'DeveloperAdvertising', ...purposes),
  NSPrivacyCollectedDataTypeTracking: true,
})

/** Apple's question about tracking gives this reason. */
const trackingReasons: Record<LanguageCode, string> = {
  en: 'This tells us which advertisements bring viewers to their series.',
  de: 'So erfahren wir, welche Werbung Zuschauer zu ihren Serien bringt.',
  fr: 'Cela nous indique quelles publicités amènent les spectateurs à leurs séries.',
  es: 'Así sabemos qué anuncios llevan a los espectadores a sus series.',
  'es-419': 'Así sabemos qué anuncios llevan a los espectadores a sus series.',
  it: 'Così sappiamo quali annunci portano gli spettatori alle loro serie.',
  'pt-BR': 'Assim sabemos quais anúncios levam os espectadores às suas séries.',
  tr: 'Bu, hangi reklamların izleyicileri dizilerine ulaştırdığını bize gösterir.',
  pl: 'Dzięki temu wiemy, które reklamy prowadzą widzów do ich seriali.',
  ru: 'Так мы узнаём, какая реклама приводит зрителей к их сериалам.',
  nl: 'Zo weten we welke advertenties kijkers naar hun series brengen.',
}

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
    // An iPad lets only an app that fills the screen lock its orientation.
    requireFullScreen: true,
    usesAppleSignIn: true,
    associatedDomains: linkHosts.map((host) => `applinks:${host}`),
    // Nothing but the system's own TLS.
    config: { usesNonExemptEncryption: false },
    infoPlist: {
      // The languages that the App Store and the system's settings name.
      CFBundleLocalizations: Object.keys(trackingReasons),
      // The CRM's SDK asks whether links to the app's own screens can be opened, and is told no of unlisted schemes.
      LSApplicationQueriesSchemes: [appName],
    },
    privacyManifests: {
      NSPrivacyTracking: true,
      // The system closes this host to those who refuse to be tracked; the attribution service's SDK then takes another.
      NSPrivacyTrackingDomains: [setting('ADJUST_TRACKING_HOST', 'consent.adjust.com')],
      NSPrivacyAccessedAPITypes: Object.entries(reasonsForReading).map(([name, codes]) => ({
        NSPrivacyAccessedAPIType: `NSPrivacyAccessedAPICategory${name}`,
        NSPrivacyAccessedAPITypeReasons: codes,
      })),
      NSPrivacyCollectedDataTypes: [
        collectedData('Name', 'AppFunctionality'),
        trackedData('EmailAddress', 'AppFunctionality'),
        trackedData('UserID', 'AppFunctionality', 'Analytics'),
        trackedData('DeviceID', 'AppFunctionality', 'Analytics'),
        trackedData('CoarseLocation', 'AppFunctionality', 'Analytics'),
        trackedData('AdvertisingData', 'Analytics'),
        collectedData('SearchHistory', 'Analytics'),
        // What viewers write about the app.
        collectedData('OtherUserContent', 'Analytics'),
        trackedData('ProductInteraction', 'AppFunctionality', 'Analytics', 'ProductPersonalization'),
        collectedData('CrashData', 'AppFunctionality'),
        collectedData('PerformanceData', 'Analytics'),
      ],
    },
  },
  android: {
    package: flavour.appId,
    adaptiveIcon: { foregroundImage: './src/assets/images/adaptive-icon.png', backgroundColor: background },
    versionCode: Number(buildNumber),
    // The template and some packages ask for them in every build.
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
    ['expo-router', { sitemap: false }],
    'expo-apple-authentication',
    [
      'expo-audio',
      {
        // Apple takes no app without this text whose packages could record, nor without the one for motion below.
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
    [
      'expo-build-properties',
      {
        // On iOS 27 an app that was built with Xcode 27 ends at its start without it.
        ios: { enableSceneSupport: true },
        android: isShrunk ? { enableMinifyInReleaseBuilds: true, extraProguardRules: keptNames } : {},
      },
    ],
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

// expo-widgets asks for Apple's test service in every build. What stands here has the last word.
const configForPushes = withEntitlementsPlist(config, (project) => {
  project.modResults['aps-environment'] = environment === 'local' ? 'development' : 'production'
  return project
})

// Under the three buttons a phone with a light theme would draw a nearly white bar.
const configForButtons = withAndroidStyles(configForPushes, (project) => {
  const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles
  project.modResults = assignStylesValue(project.modResults, {
    add: true,
    parent: getAppThemeGroup(),
    name: 'android:enforceNavigationBarContrast',
    value: 'false',
    targetApi: '29',
  })
  return project
})

/** Android gives each push to one service alone: `modules/iterable-delegate` has the one for all. */
const otherMessagingServices = [
  'com.iterable.iterableapi.IterableFirebaseMessagingService',
  'expo.modules.notifications.service.ExpoFirebaseMessagingService',
]

const configForAndroid = withAndroidManifest(configForButtons, (project) => {
  const application: AndroidConfig.Manifest.ManifestApplication & { property?: object[] } =
    AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults)
  const removed = otherMessagingServices.map((name) => ({
    $: { 'android:name': name, 'tools:node': 'remove' },
  }))
  application.service = [...(application.service ?? []), ...removed]
  // The CRM's pushes look like the app's own.
  const { addMetaDataItemToMainApplication } = AndroidConfig.Manifest
  const look = {
    icon: ['@drawable/notification_icon', 'resource'],
    color: ['@color/notification_icon_color', 'resource'],
    channel_name: [flavour.displayName, 'value'],
  } as const
  for (const [part, [value, kind]] of Object.entries(look))
    addMetaDataItemToMainApplication(application, `iterable_notification_${part}`, value, kind)
  // Android 16 turns the app on tablets in spite of its locks, unless it is asked not to; 17 no longer listens.
  const name = 'android.window.PROPERTY_COMPAT_ALLOW_RESTRICTED_RESIZABILITY'
  application.property = [{ $: { 'android:name': name, 'android:value': 'true' } }]
  // For any other change of the phone's settings Android would draw the app anew, from home on.
  const activity = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults)
  activity.$['android:configChanges'] += '|fontScale|density|locale|layoutDirection'
  return project
})

/**
 * Android gives an app that it has ended its first intent again when the viewer comes back: a link or push that was
 * followed long ago. Who comes back by a new one brings that before the app is in front, where the link service would
 * crash if it hadn't begun.
 */
const dropOldIntent = `    val isOld = (intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (isOld || savedInstanceState != null) {
      intent = android.content.Intent(android.content.Intent.ACTION_MAIN)
      io.branch.rnbranch.RNBranchModule.initSession(null, this)
    }`

const configForIntents = withMainActivity(configForAndroid, (project) => {
  const src = project.modResults.contents
  const place = { anchor: /super\.onCreate\(/, offset: 0, comment: '//' }
  const merged = CodeGenerator.mergeContents({ src, newSrc: dropOldIntent, tag: 'old-intents', ...place })
  project.modResults.contents = merged.contents
  return project
})

// With the first line the attribution service can read Google's advertising id. The key's secrets stay out of the project.
const configForApp = withAppBuildGradle(configForIntents, (project) => {
  // The template's own file keeps the build from shrinking anything.
  if (isShrunk) {
    const { contents } = project.modResults
    project.modResults.contents = contents.replace('proguard-android.txt', 'proguard-android-optimize.txt')
  }
  project.modResults.contents += `
dependencies { implementation("com.google.android.gms:play-services-ads-identifier:18.1.0") }

if (System.getenv("ANDROID_KEYSTORE")) {
  android.signingConfigs {
    release {
      storeFile file(System.getenv("ANDROID_KEYSTORE"))
      storePassword System.getenv("ANDROID_KEYSTORE_PASSWORD")
      keyAlias System.getenv("ANDROID_KEY_ALIAS")
      keyPassword System.getenv("ANDROID_KEY_PASSWORD") ?: System.getenv("ANDROID_KEYSTORE_PASSWORD")
    }
  }
  android.buildTypes.release.signingConfig = android.signingConfigs.release
}
`
  return project
})

// react-native-onetrust-cmp's build file reads a property that Gradle 9 took away, with which no build would begin.
const configForGradle = withProjectBuildGradle(configForApp, (project) => {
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

const configForXcode = withXcodeProject(configForGradle, (project) => {
  const { platformProjectRoot, projectName = '' } = project.modRequest
  const xcode = project.modResults
  const { addResourceFileToGroup } = IOSConfig.XcodeUtils

  // Apple wants to hear also from the lock screen's part why it reads what: it takes the app's own file.
  const lockScreen = 'ExpoWidgetsTarget'
  const targetUuid = xcode.findTargetKey(lockScreen)
  xcode.addBuildPhase([], 'PBXResourcesBuildPhase', 'Resources', targetUuid)
  const filepath = `../${projectName}/PrivacyInfo.xcprivacy`
  addResourceFileToGroup({ filepath, groupName: lockScreen, project: xcode, isBuildFile: true, targetUuid })

  // The link service begins when the app listens, and not before: it would count a start by a link twice.
  if (extra.branchKey) {
    const settings = `${projectName}/branch.json`
    writeFileSync(`${platformProjectRoot}/${settings}`, '{ "deferInitForPluginRuntime": true }\n')
    addResourceFileToGroup({ filepath: settings, groupName: projectName, project: xcode, isBuildFile: true })
  }
  return project
})

const googleFaces = '@expo-google-fonts'
const iconFaces = '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts'

/** The faces that Android's app brings along, by the names that texts give them. Each is as bold as its file. */
export const androidFaces = {
  PlusJakartaSans_Light: `${googleFaces}/plus-jakarta-sans/300Light/PlusJakartaSans_300Light.ttf`,
  PlusJakartaSans_Regular: `${googleFaces}/plus-jakarta-sans/400Regular/PlusJakartaSans_400Regular.ttf`,
  PlusJakartaSans_SemiBold: `${googleFaces}/plus-jakarta-sans/600SemiBold/PlusJakartaSans_600SemiBold.ttf`,
  PlusJakartaSans_Bold: `${googleFaces}/plus-jakarta-sans/700Bold/PlusJakartaSans_700Bold.ttf`,
  PlusJakartaSans_ExtraBold: `${googleFaces}/plus-jakarta-sans/800ExtraBold/PlusJakartaSans_800ExtraBold.ttf`,
  RecoletaAlt_Regular: `${googleFaces}/fraunces/400Regular/Fraunces_400Regular.ttf`,
  RecoletaAlt_SemiBold: `${googleFaces}/fraunces/600SemiBold/Fraunces_600SemiBold.ttf`,
  RecoletaAlt_Bold: `${googleFaces}/fraunces/700Bold/Fraunces_700Bold.ttf`,
  Ionicons: `${iconFaces}/Ionicons.ttf`,
  Feather: `${iconFaces}/Feather.ttf`,
  FontAwesome5: `${iconFaces}/FontAwesome5_Solid.ttf`,
  SimpleLineIcons: `${iconFaces}/SimpleLineIcons.ttf`,
}

/**
 * Android finds a face by its file's name in this folder. `expo-font`'s plugin keeps the packages' own names there; the
 * families that it can name itself need room in the cache of an Android 7.
 */
const addFaces: Mod = (project) => {
  const folder = join(project.modRequest.platformProjectRoot, 'app/src/main/assets/fonts')
  mkdirSync(folder, { recursive: true })
  for (const [name, file] of Object.entries(androidFaces))
    copyFileSync(require.resolve(file), join(folder, `${name}.ttf`))
  return project
}

const configForFaces = withDangerousMod(configForXcode, ['android', addFaces])

export default withDangerousMod(withDangerousMod(configForFaces, ['android', mendCrmSdk]), [
  'ios',
  mendCrmSdk,
])
