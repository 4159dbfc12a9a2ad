import { expo } from '../../scripts/build-web.mjs'

/** As releases have them, but for the bytecode, which the check makes. */
export const phoneBundles = expo(
  'Android and iOS bundles',
  ...['export', '--platform', 'android', '--platform', 'ios', '--no-bytecode', '--no-minify'],
  ...['--output-dir', 'node_modules/.cache/phones'],
)

export const phones = { name: 'phones', command: ['tsx/dist/cli.mjs', 'e2e/phones/check.ts'], show: true }
