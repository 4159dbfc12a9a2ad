const { TestEnvironment } = require('jest-environment-jsdom')

// Jest's workers need so long to free their memory on exit that Jest would report a leak. `process.exit()` skips this.
if (process.argv[1]?.includes('jest-worker')) process.on('exit', () => process.exit())

/** Adds globals that all browsers have but jsdom lacks. */
module.exports = class extends TestEnvironment {
  async setup() {
    await super.setup()
    const missing = {
      fetch,
      Headers,
      Request,
      Response,
      TextDecoder,
      TextEncoder,
      structuredClone,
      ReadableStream,
    }
    for (const [name, value] of Object.entries(missing)) this.global[name] ??= value
    // Use Node's own classes, because its `fetch` rejects the signals of jsdom's `AbortController`.
    Object.assign(this.global, { AbortController, AbortSignal })
    this.global.crypto = globalThis.crypto
    this.global.matchMedia ??= (media) => Object.assign(new EventTarget(), { media, matches: false })
  }
}
