import { appRouter } from '@/contract/appRouter'
import { appConfigVariables, forThisEnvironment, runtimeEnvVariables } from '@/state/configuration'
import { localStorage } from '@/state/storage/localStorage'
import { cachedDeviceInfo } from './cachedDeviceInfo'
import { createContractClient } from './contractClient'
import { requestHeaders } from './requestHeaders'
import { getViewerId, untilViewerIsKnown } from './requestingViewer'
import { renewIdToken } from './resolveIdToken'

/** Timeout for requests that block the first screen or a sign-in. */
export const STARTUP_TIMEOUT_MS = 10_000

export const getOrvaneServerUrl = () =>
  runtimeEnvVariables.overrideOrvaneEndpoint ||
  localStorage.get('orvaneServerUrl') ||
  forThisEnvironment(appConfigVariables.orvaneServer)

const toKebabCase = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)

/** Never sends the device's name, because many owners call it after themselves. */
const deviceInfo = { ...cachedDeviceInfo.getDeviceInfo(), deviceName: 'unknown' }

/** Android only sends ASCII headers, but device models can have names such as "小米平板". */
const toHeaderText = (fact: string) => fact.replace(/[^ -~]+/g, encodeURIComponent)

export const api = createContractClient(appRouter, {
  baseUrl: getOrvaneServerUrl(),
  baseHeaders: {
    dev: 'false',
    ...Object.fromEntries(
      Object.entries(deviceInfo).map(([name, fact]) => [toKebabCase(name), toHeaderText(fact)]),
    ),
  },
  requestHeaders,
  untilViewerIsKnown,
  getViewerId,
  renewToken: renewIdToken,
})
