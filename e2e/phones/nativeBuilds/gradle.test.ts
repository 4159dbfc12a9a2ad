import { existsSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { listPackages } from '../phone/nativeInterfaces/sources'

/** Names that build files could use up to Gradle 8. */
const dropped =
  /\.destinationDir\b|\bjcenter\(|\barchivesBaseName\b|\b(file|dir)Mode\b|(?<![.\w])(project\.)?(java)?exec\s*\{/

/** `app.config.ts` gives them back what they miss. */
const mended = ['react-native-onetrust-cmp']

test("the packages' build files need nothing that Gradle 9 has dropped", () => {
  const broken = listPackages().filter((folder) => {
    const file = join(folder, 'android/build.gradle')
    return existsSync(file) && dropped.test(readFileSync(file, 'utf8').replace(/\/\/.*/g, ''))
  })
  expect(broken.map((folder) => basename(folder))).toEqual(mended)
})
