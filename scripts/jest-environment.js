const { TestEnvironment } = require('jest-environment-jsdom')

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
