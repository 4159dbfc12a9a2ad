// Checks the projects that Xcode and Gradle build: the changes of the config plugins, and the files in each target.
import { deepStrictEqual, match } from 'node:assert'
import { execFile } from 'node:child_process'
import { copyFileSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { IOSConfig } from 'expo/config-plugins'

const root = join(__dirname, '../../..')

/** Generates the Xcode and Gradle projects in a temporary folder, because existing ones may contain local changes. */
async function generateProjects() {
  const folder = mkdtempSync(join(tmpdir(), 'phones-'))
  for (const name of ['node_modules', 'src', 'modules', 'config', 'app.config.ts'])
    symlinkSync(join(root, name), join(folder, name))
  copyFileSync(join(root, 'package.json'), join(folder, 'package.json'))
  await promisify(execFile)(
    process.execPath,
    [join(root, 'node_modules/expo/bin/cli'), 'prebuild', '--no-install'],
    { cwd: folder, env: { ...process.env, BRANCH_KEY: 'key', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' } },
  )
  return folder
}

export async function checkProjects() {
  const folder = await generateProjects()
  const read = (file: string) => readFileSync(join(folder, 'ios/MorvelaTV', file), 'utf8')
  const xcode = IOSConfig.XcodeUtils.getPbxproj(folder)
  const listResources = (target: string): string[] =>
    xcode.pbxResourcesBuildPhaseObj(xcode.findTargetKey(target)).files.map(({ comment = '' }) => comment)

  // iOS 27 terminates apps without scenes at launch.
  match(read('Info.plist'), /UIApplicationSceneManifest[\s\S]*EXExpoAppSceneDelegate/)
  match(read('AppDelegate.swift'), /ExpoReactNativeFactoryProvider/)

  // Apple rejects the app if it or its extension doesn't declare why it uses the APIs listed here.
  const reasons = [...read('PrivacyInfo.xcprivacy').matchAll(/NSPrivacyAccessedAPICategory(\w+)/g)]
  deepStrictEqual(reasons.map(([, name]) => name).sort(), [
    'DiskSpace',
    'FileTimestamp',
    'SystemBootTime',
    'UserDefaults',
  ])
  const resources = ['MorvelaTV', 'ExpoWidgetsTarget'].map((target) =>
    listResources(target).filter((file) => /^(PrivacyInfo|branch)\b/.test(file)),
  )
  const privacy = 'PrivacyInfo.xcprivacy in Resources'
  deepStrictEqual(resources, [[privacy, 'branch.json in Resources'], [privacy]])

  match(readFileSync(join(folder, 'android/app/src/main/assets/branch.json'), 'utf8'), /deferInit/)

  // Android relaunches a terminated app with the old link or push that first opened it. `MainActivity` must drop it.
  const activity = join(folder, 'android/app/src/main/java/com/morvelatv/app/MainActivity.kt')
  match(readFileSync(activity, 'utf8'), /savedInstanceState != null\) \{\s+intent = [\s\S]*super\.onCreate\(/)
  rmSync(folder, { recursive: true })
}
