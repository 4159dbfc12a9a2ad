import { execFile } from 'node:child_process'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { findBundle } from '../phone/app'
import type { Platform } from '../phone/nativeInterfaces/reactModules'

const folders: Record<string, string> = { darwin: 'osx-bin', linux: 'linux64-bin', win32: 'win64-bin' }
const compiler = join(
  __dirname,
  '../../../node_modules/hermes-compiler/hermesc',
  folders[process.platform] ?? '',
  'hermesc',
)

/** Compiles the bundle like a release build, because Hermes doesn't support all JavaScript that Node supports. */
export function checkBytecode(platform: Platform) {
  const bundle = findBundle(platform)
  return promisify(execFile)(compiler, ['-w', '-O0', '-emit-binary', '-out', `${bundle}.bytecode`, bundle])
}
