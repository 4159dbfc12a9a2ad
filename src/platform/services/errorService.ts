import { device } from '../device/device'
import { buildSettings } from '../device/manifest'

export type CaptureContext = {
  extra?: Record<string, unknown>
  tags?: Record<string, string | boolean>
  level?: 'warning' | 'error'
}

const { sentryDsn } = buildSettings

async function load() {
  const Sentry = await import('@sentry/react-native')
  Sentry.init({
    dsn: sentryDsn,
    debug: false,
    release: device.appVersion,
    dist: device.appBuild,
    environment: 'production',
    tracesSampleRate: 0,
  })
  return Sentry
}

let loading: ReturnType<typeof load> | undefined

/** Starts reporting errors and crashes to Sentry. Does nothing if the build has no Sentry address. */
export function startErrorService() {
  if (sentryDsn) loading ??= load()
}

function withService(use: (service: Awaited<ReturnType<typeof load>>) => void) {
  loading?.then(use).catch((error) => console.error('The error service failed', error))
}

export const captureError = (error: unknown, context: CaptureContext) =>
  withService((service) => service.captureException(error, context))

export const setErrorServiceUser = (user: { id: string }) => withService((service) => service.setUser(user))
