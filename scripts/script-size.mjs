import { statSync } from 'node:fs'
import { findMainScript, webFolder } from './build-web.mjs'

/**
 * Every launch in a browser has to load the main script first, so code for few viewers belongs in a script of its
 * own.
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
