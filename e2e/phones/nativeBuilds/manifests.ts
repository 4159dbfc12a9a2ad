// Checks the Android manifest and the iOS property list, which builds merge from `app.config.ts` and from packages.
import { deepStrictEqual, strictEqual } from 'node:assert'
import { execFile } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { morvelaTVSupportedLanguageCodes } from '../../../src/contract/languageCodes'
import { listFiles, listOwnModules, listPackages } from '../phone/nativeInterfaces/sources'

const root = join(__dirname, '../../..')

interface Element {
  $: Record<string, string>
  _?: string
}

/** A copy from the manifest of the CRM's Android library. The library itself isn't in `node_modules`. */
const crmManifest = `
  <service android:name="com.iterable.iterableapi.IterableFirebaseMessagingService">
    <action android:name="com.google.firebase.MESSAGING_EVENT" />
  </service>`

function readLibraryManifests() {
  const manifests = [...listPackages(), ...listOwnModules()]
    .flatMap((folder) => listFiles(join(folder, 'android/src/main'), /^AndroidManifest\w*\.xml$/))
    .map((file) => readFileSync(file, 'utf8'))
    .concat(crmManifest)
  const find = (pattern: RegExp) =>
    manifests.flatMap((text) => [...text.matchAll(pattern)].map(([, name = '']) => name))
  return {
    permissions: find(/<uses-permission\s+android:name="([^"]+)"/g),
    messagingServices: find(/<service\s+android:name="([^"]+)"(?:(?!<\/service>)[\s\S])*?MESSAGING_EVENT/g),
  }
}

/** Leaves out names that the app's manifest removes. Libraries may omit the start of a name, so compare the ends. */
const withoutRemoved = (names: string[], elements: Element[]) => {
  const removed = elements.filter(({ $ }) => $['tools:node'] === 'remove').map(({ $ }) => $['android:name'])
  return [...new Set(names)].filter((name) => !removed.some((full) => full?.endsWith(name))).sort()
}

export async function checkManifests() {
  const { stdout } = await promisify(execFile)(
    process.execPath,
    [join(root, 'node_modules/expo/bin/cli'), 'config', '--type', 'introspect', '--json'],
    { cwd: root, maxBuffer: 1e8, env: { ...process.env, APP_ENVIRONMENT: 'production' } },
  )
  const { android, ios } = JSON.parse(stdout)._internal.modResults
  const { 'uses-permission': permissions, application } = android.manifest.manifest
  const libraries = readLibraryManifests()

  const own = permissions.map(({ $ }: Element) => $['android:name'])
  deepStrictEqual(withoutRemoved([...own, ...libraries.permissions], permissions), [
    'android.permission.ACCESS_NETWORK_STATE',
    'android.permission.ACCESS_WIFI_STATE',
    'android.permission.INTERNET',
    'android.permission.MODIFY_AUDIO_SETTINGS',
    'android.permission.POST_NOTIFICATIONS',
    'android.permission.RECEIVE_BOOT_COMPLETED',
    'android.permission.VIBRATE',
    'com.android.vending.BILLING',
    'com.google.android.gms.permission.AD_ID',
  ])
  // Android delivers each push to only one service. With a second service, pushes could reach the wrong one.
  deepStrictEqual(withoutRemoved(libraries.messagingServices, application[0].service), ['.MessagingService'])

  // When one of these phone settings changes, Android restarts any app that doesn't handle the change itself.
  const changes = application[0].activity[0].$['android:configChanges'].split('|')
  deepStrictEqual(
    ['density', 'fontScale', 'layoutDirection', 'locale', 'uiMode'].filter((name) => !changes.includes(name)),
    [],
  )

  // Without this setting, Android draws a background behind the navigation buttons, which is light in a light theme.
  const [theme] = android.styles.resources.style
  const contrast = theme.item.find(({ $ }: Element) => $.name === 'android:enforceNavigationBarContrast')
  strictEqual(contrast?._, 'false')

  // The app uses neither microphone nor motion sensors, but Apple requires a text because some packages could.
  const reasons = Object.keys(ios.infoPlist).filter((key) => key.endsWith('UsageDescription'))
  deepStrictEqual(reasons.sort(), [
    'NSMicrophoneUsageDescription',
    'NSMotionUsageDescription',
    'NSUserTrackingUsageDescription',
  ])
  deepStrictEqual(ios.infoPlist.LSApplicationQueriesSchemes, ['morvelatv'])
  deepStrictEqual(ios.infoPlist.UIBackgroundModes.sort(), ['audio', 'fetch', 'remote-notification'])
  deepStrictEqual(ios.infoPlist.CFBundleLocalizations, [...morvelaTVSupportedLanguageCodes])
  strictEqual(ios.entitlements['aps-environment'], 'production')
}
