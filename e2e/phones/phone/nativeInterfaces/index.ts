import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { type ExpoModules, readExpoModules } from './expoModules'
import { type Platform, readReactModules } from './reactModules'
import { listFiles } from './sources'

/** Reads all views from the iOS definitions, because the Android definitions don't list all props. */
const readViews = () =>
  Object.fromEntries(
    Object.entries<ExpoModules[string]>(readExpoModules('ios')).map(([name, { views }]) => [name, views]),
  )

/** The components and modifiers that a live activity can use on the lock screen. */
const readWidgetNames = () =>
  new Set(
    listFiles(join(__dirname, '../../../../node_modules/@expo/ui/src/swift-ui'), /\.tsx?$/).flatMap((file) =>
      [...readFileSync(file, 'utf8').matchAll(/^export (?:function|const) (\w+)/gm)].map(([, name]) => name),
    ),
  )

const cache = new Map<Platform, ReturnType<typeof read>>()
const read = (platform: Platform) => ({
  reactModules: readReactModules(platform),
  expoModules: readExpoModules(platform),
  expoViews: readViews(),
  widgetNames: readWidgetNames(),
})

/** Returns all native modules and views of the installed packages, read from their native sources. */
export function readNativeInterfaces(platform: Platform) {
  const interfaces = cache.get(platform) ?? read(platform)
  cache.set(platform, interfaces)
  return interfaces
}
