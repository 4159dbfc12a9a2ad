// What the phones' systems are told of the app: the settings of `app.config.ts` together with those that its packages
// bring, as the builds merge them.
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

/** Comes with the CRM's library, which only a build fetches. */
const crmManifest = `
  <service android:name="com.iterable.iterableapi.IterableFirebaseMessagingService">
    <action android:name="com.google.firebase.MESSAGING_EVENT" />
  </service>`

function readLibraries() {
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

/** Names may begin with the package's own. */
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
  const libraries = readLibraries()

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
  // Android would give each push to one of several.
  deepStrictEqual(withoutRemoved(libraries.messagingServices, application[0].service), ['.MessagingService'])

  // Of the phone's settings. Others would make Android draw the app anew, from home on.
  const changes = application[0].activity[0].$['android:configChanges'].split('|')
  deepStrictEqual(
    ['density', 'fontScale', 'layoutDirection', 'locale', 'uiMode'].filter((name) => !changes.includes(name)),
    [],
  )

  // Else the system draws its own ground under the three buttons, a light one with a light theme.
  const [theme] = android.styles.resources.style
  const contrast = theme.item.find(({ $ }: Element) => $.name === 'android:enforceNavigationBarContrast')
  strictEqual(contrast?._, 'false')

  // Apple asks for the first two because of packages that could record, or follow movements; nobody sees them.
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
