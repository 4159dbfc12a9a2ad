/** The bundle's first module reads them, before anything else runs: on the engine's own clock, and in ms since the epoch. */
export const JS_ENGINE_STARTUP_TIME = performance.now()
export const STARTED_AT = Date.now()
