// Finds errors that would otherwise only appear in native builds. Needs neither Xcode, Gradle nor a phone.
import { checkBytecode } from './bytecode'
import { checkManifests } from './manifests'
import { checkProjects } from './projects'

async function report(name: string, check: Promise<unknown>) {
  const start = performance.now()
  const error = await check.then(
    () => undefined,
    (reason: Error) => reason,
  )
  const seconds = ((performance.now() - start) / 1000).toFixed(1)
  console.log(`${error ? '✗' : '✓'} ${name} (${seconds} s)${error ? `\n${error.message}` : ''}`)
  return !error
}

async function main() {
  const results = await Promise.all([
    report('merged manifests', checkManifests()),
    report('generated projects', checkProjects()),
    report('Android bytecode', checkBytecode('android')),
    report('iOS bytecode', checkBytecode('ios')),
  ])
  process.exit(results.every(Boolean) ? 0 : 1)
}

main()
