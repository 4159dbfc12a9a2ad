import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { getConfig } from 'expo/config'
import type { LocalService } from '../../helpers/localService'
import type { Platform } from './nativeInterfaces/reactModules'
import type { App } from './startPhone'

const root = join(__dirname, '../../..')

export function findBundle(platform: Platform) {
  const folder = join(root, 'node_modules/.cache/phones/_expo/static/js', platform)
  return join(folder, readdirSync(folder).find((name) => name.endsWith('.js')) ?? '')
}

/** Returns the built app, configured to send all its requests to the local service. */
export function readApp(platform: Platform, service: LocalService): App {
  const { exp } = getConfig(root)
  const extra = {
    ...exp.extra,
    localService: service.url,
    sentryDsn: `${service.url.replace('//', '//key@')}/1`,
    adjust: { ...exp.extra?.adjust, appToken: 'phone' },
    iterable: { ...exp.extra?.iterable, apiKey: { staging: 'phone' } },
    branchKey: 'phone',
  }
  return {
    platform,
    bundle: findBundle(platform),
    config: { ...exp, extra },
    setServiceClock: service.moveClock,
  }
}
