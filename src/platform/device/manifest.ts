import Constants from 'expo-constants'

/** A setting with one value for production and another one for all other environments. */
export interface PerStage {
  production: string
  staging: string
}

/** Addresses without a trailing slash. */
export interface FlavourAddresses {
  legalPages: string
  support: string
  links: string
}

/**
 * The settings that `app.config.ts` passes to the app. If an address is empty or only a path, browsers add the
 * origin of the page, and phones add `localService`.
 */
export interface BuildSettings {
  appName: 'morvelatv' | 'dusklyre'
  appId: string
  buildNumber: string
  environment: string
  isGptDriver: boolean
  /** Whether clips can play in picture-in-picture. If false, the app never plays in the background. */
  hasPictureInPicture: boolean
  overrideOrvaneEndpoint?: string
  localService: string
  orvaneServer: PerStage
  previewServers: string
  unleash: { server: string; clientToken: PerStage }
  analyticsServer: string
  firebase: { apiKey: string; authDomain: string; projectId: string; appId: string }
  /** URL of the server for test accounts. Undefined if the build uses real accounts. */
  authEmulator?: string
  firebaseWebClientId: PerStage
  firebaseIosClientId: PerStage
  isIterableEnabled: boolean
  iterable: { server: string; apiKey: PerStage; trackedLinkHost: string }
  adjust: {
    appToken: string
    eventTokens: { userRegistered: string; viewContent: string }
    shortLinkHost: string
  }
  branchKey: string
  branchLinkHost: string
  oneTrust: {
    appId: { [environment: string]: { android: string; ios: string } | undefined }
    storageLocation: string
  }
  sentryDsn: string
  eas: { projectId: string }
  appStoreUrl: string
  googlePlayUrl: string
  flavours: Record<BuildSettings['appName'], FlavourAddresses>
  /** Addresses of web pages that the app links to. */
  pages: {
    dailyPuzzle: string
    helpCentre: string
    userCalls: string
    reader: string
    readerDownload: string
    liveActivityLink: string
  }
}

const config = Constants.expoConfig

export const displayName = config?.name

export const appVersion = config?.version ?? ''

export const buildSettings = config?.extra as BuildSettings
