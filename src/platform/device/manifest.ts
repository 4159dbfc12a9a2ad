import Constants from 'expo-constants'

/** A setting of which only production has its own value; every other environment shares one. */
export interface PerStage {
  production: string
  staging: string
}

/** The pages and links of one flavour; each is an address without a slash at its end. */
export interface FlavourAddresses {
  legalPages: string
  support: string
  links: string
}

/**
 * What `app.config.ts` hands to the app. An address that is empty or a path is one of the local service: it
 * belongs to the page's own origin in a browser and to `localService` on phones.
 */
export interface BuildSettings {
  appName: 'morvelatv' | 'dusklyre'
  appId: string
  buildNumber: string
  environment: string
  isGptDriver: boolean
  /** A release without it may not play in the background at all. */
  hasPictureInPicture: boolean
  overrideOrvaneEndpoint?: string
  localService: string
  orvaneServer: PerStage
  previewServers: string
  unleash: { server: string; clientToken: PerStage }
  analyticsServer: string
  firebase: { apiKey: string; authDomain: string; projectId: string; appId: string }
  /** Absent where accounts are real. */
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
  /** Pages of other products that the app opens. */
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

/** The app's name as the phone shows it. */
export const displayName = config?.name

export const appVersion = config?.version ?? ''

export const buildSettings = config?.extra as BuildSettings
