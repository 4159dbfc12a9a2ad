// What Xcode gets to build: which part of the app has which files shows in the project alone.
import { deepStrictEqual, match } from 'node:assert'
import { execFile } from 'node:child_process'
import { copyFileSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { IOSConfig } from 'expo/config-plugins'

const root = join(__dirname, '../..')

/** Beside the one that a developer may have. */
async function makeProject() {
  const folder = mkdtempSync(join(tmpdir(), 'iphone-'))
  for (const name of ['node_modules', 'src', 'modules', 'app.config.ts'])
    symlinkSync(join(root, name), join(folder, name))
  copyFileSync(join(root, 'package.json'), join(folder, 'package.json'))
  await promisify(execFile)(
    process.execPath,
    [join(root, 'node_modules/expo/bin/cli'), 'prebuild', '--platform', 'ios', '--no-install'],
    { cwd: folder, env: { ...process.env, BRANCH_KEY: 'key', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' } },
  )
  return folder
}

export async function checkXcodeProject() {
  const folder = await makeProject()
  const read = (file: string) => readFileSync(join(folder, 'ios/MorvelaTV', file), 'utf8')
  const xcode = IOSConfig.XcodeUtils.getPbxproj(folder)
  const listResources = (target: string): string[] =>
    xcode.pbxResourcesBuildPhaseObj(xcode.findTargetKey(target)).files.map(({ comment = '' }) => comment)

  // iOS 27 ends an app at its start that has no scenes.
  match(read('Info.plist'), /UIApplicationSceneManifest[\s\S]*EXExpoAppSceneDelegate/)
  match(read('AppDelegate.swift'), /ExpoReactNativeFactoryProvider/)

  // Apple takes no upload without reasons, from none of its parts.
  const reasons = [...read('PrivacyInfo.xcprivacy').matchAll(/NSPrivacyAccessedAPICategory(\w+)/g)]
  deepStrictEqual(reasons.map(([, name]) => name).sort(), [
    'DiskSpace',
    'FileTimestamp',
    'SystemBootTime',
    'UserDefaults',
  ])
  const found = ['MorvelaTV', 'ExpoWidgetsTarget'].map((target) =>
    listResources(target).filter((file) => /^(PrivacyInfo|branch)\b/.test(file)),
  )
  const privacy = 'PrivacyInfo.xcprivacy in Resources'
  deepStrictEqual(found, [[privacy, 'branch.json in Resources'], [privacy]])
  rmSync(folder, { recursive: true })
}
