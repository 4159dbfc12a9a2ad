// The bundle's entry file imports this module first, so these are the times at which the JavaScript started.

export const JS_ENGINE_STARTUP_TIME = performance.now()
export const STARTED_AT = Date.now()
