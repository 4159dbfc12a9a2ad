import { statSync } from 'node:fs'
import { findMainScript, webFolder } from './build-web.mjs'

/**
 * Expected size of the main script. Every launch in a browser has to load it first, so code that few viewers need
 * should be loaded on demand.
 */
const EXPECTED_MB = 3.75

/** Exits if the main script has grown by more than a tenth. */
export function checkScriptSize() {
  const size = statSync(findMainScript(webFolder)).size / 1e6
  const isFine = size <= EXPECTED_MB * 1.1
  console.log(`${isFine ? '✓' : '✗'} main script: ${size.toFixed(2)} MB (expected: ${EXPECTED_MB} MB)`)
  if (isFine) return
  console.error('Load the new code on demand, or raise EXPECTED_MB in scripts/script-size.mjs')
  process.exit(1)
}
