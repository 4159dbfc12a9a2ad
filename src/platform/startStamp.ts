/** The bundle's first module reads it, before anything else runs. */
export const JS_ENGINE_STARTUP_TIME = performance.now()
