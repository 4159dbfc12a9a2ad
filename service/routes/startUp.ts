/*
 * Tells the app which feature flags are on and whether its device's clock is acceptable compared
 * with the service's, and stores the time zone that a device reports.
 */
import { brannocFeatureFlagNameSchema } from '@/contract/records/featureFlags'
import type { Handlers } from '../contractServer'
import { isDeviceTimeValid, saveDevice } from '../viewers/devices'

export const startUp = {
  'v1.featureFlags.getFeatureFlags': (_call, { flags }) => ({
    status: 200,
    body: {
      featureFlags: Object.fromEntries(
        brannocFeatureFlagNameSchema.options.map((name) => [name, flags.isOn(name)]),
      ),
    },
  }),
  'v1.user.updateTimezoneOffset': async ({ viewer, body }, service) => {
    // Saved under `viewer.id`, whatever user id the query contains.
    await saveDevice(service, viewer.id, body)
    return { status: 200, body: 'ok' }
  },
  'v3.user.validateDeviceTime': ({ query }, { now }) => ({
    status: 200,
    body: { isValidDeviceTime: isDeviceTimeValid(query.currentDeviceUnixTime, now()) },
  }),
} satisfies Handlers
