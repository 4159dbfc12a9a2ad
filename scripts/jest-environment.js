const { TestEnvironment } = require('jest-environment-jsdom')

// A worker frees its memory so slowly when it exits that Jest would report a leak.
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
    // Node's `fetch` rejects the signals of jsdom's own `AbortController`.
    Object.assign(this.global, { AbortController, AbortSignal })
    this.global.crypto = globalThis.crypto
    this.global.matchMedia ??= (media) => Object.assign(new EventTarget(), { media, matches: false })
  }
}
