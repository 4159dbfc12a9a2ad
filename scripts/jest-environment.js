const { TestEnvironment } = require('jest-environment-jsdom')

// Freeing its memory takes a worker longer than Jest waits, which then warns of a leak.
if (process.argv[1]?.includes('jest-worker')) process.on('exit', () => process.exit())

/** A page like jsdom's, with what browsers have and jsdom lacks. */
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
    // The one that `fetch` accepts.
    Object.assign(this.global, { AbortController, AbortSignal })
    this.global.crypto = globalThis.crypto
    this.global.matchMedia ??= (media) => Object.assign(new EventTarget(), { media, matches: false })
  }
}
