import { existsSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { listPackages } from '../phone/nativeInterfaces/sources'

/** APIs that Gradle 9 has removed. */
const removedApis =
  /\.destinationDir\b|\bjcenter\(|\barchivesBaseName\b|\b(file|dir)Mode\b|(?<![.\w])(project\.)?(java)?exec\s*\{/

/** Packages that use removed APIs, but are fixed by `config/withOneTrustGradleFix`. */
const fixedPackages = ['react-native-onetrust-cmp']

test('no package needs a build API that Gradle 9 has removed', () => {
  const outdated = listPackages().filter((folder) => {
    const file = join(folder, 'android/build.gradle')
    return existsSync(file) && removedApis.test(readFileSync(file, 'utf8').replace(/\/\/.*/g, ''))
  })
  expect(outdated.map((folder) => basename(folder))).toEqual(fixedPackages)
})
