import { statSync } from 'node:fs'
import { findMainScript, webFolder } from './build-web.mjs'

/** Every start pays for the main script: what only some viewers open belongs into a script of its own. */
const KNOWN_MB = 3.75

/** Names the main script's size, and ends the run when it has grown by more than a tenth unnoticed. */
export function checkScriptSize() {
  const size = statSync(findMainScript(webFolder)).size / 1e6
  const isFine = size <= KNOWN_MB * 1.1
  console.log(`${isFine ? '✓' : '✗'} main script: ${size.toFixed(2)} MB, known as ${KNOWN_MB} MB`)
  if (isFine) return
  console.error('Load the new part on demand, or raise KNOWN_MB in scripts/script-size.mjs')
  process.exit(1)
}
