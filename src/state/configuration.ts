import { Platform } from 'react-native'
import { buildSettings, displayName, type FlavourAddresses, type PerStage } from '@/platform/device/manifest'

const { appName, environment, isGptDriver, overrideOrvaneEndpoint, ...settings } = buildSettings

export const runtimeEnvVariables = {
  appName,
  appDisplayName: displayName || 'morvelatv',
  environment,
  isProduction: environment === 'production',
  overrideOrvaneEndpoint,
  isGptDriver,
}

/** All environments except production use the staging values. */
export const forThisEnvironment = (values: PerStage) =>
  runtimeEnvVariables.isProduction ? values.production : values.staging

const localOrigin = Platform.OS === 'web' ? window.location.origin : settings.localService

/** Turns a path or an empty address into an address of the local service. */
const toAddress = (text: string) => (/^https?:/.test(text) ? text : localOrigin + text)

export const appConfigVariables = {
  ...settings,
  orvaneServer: {
    production: toAddress(settings.orvaneServer.production),
    staging: toAddress(settings.orvaneServer.staging),
  },
  analyticsServer: toAddress(settings.analyticsServer),
  authEmulator: settings.authEmulator === undefined ? undefined : toAddress(settings.authEmulator),
  unleash: { ...settings.unleash, server: toAddress(settings.unleash.server) },
  iterable: { ...settings.iterable, server: toAddress(settings.iterable.server) },
  pages: {
    ...settings.pages,
    dailyPuzzle: toAddress(settings.pages.dailyPuzzle),
    helpCentre: toAddress(settings.pages.helpCentre),
    userCalls: toAddress(settings.pages.userCalls),
    reader: toAddress(settings.pages.reader),
    readerDownload: toAddress(settings.pages.readerDownload),
  },
}

const toLinks = ({ legalPages, support, links }: FlavourAddresses) => ({
  privacyPolicyUrl: `${toAddress(legalPages)}/privacy-policy`,
  termsOfServiceUrl: `${toAddress(legalPages)}/terms`,
  supportBaseUrl: `${toAddress(support)}/hc/en-us`,
  deferredDeepLinkBaseUrl: links,
})

export const appSpecificDataByFlavour = {
  morvelatv: toLinks(settings.flavours.morvelatv),
  dusklyre: toLinks(settings.flavours.dusklyre),
}

export const appSpecificData = appSpecificDataByFlavour[appName]
