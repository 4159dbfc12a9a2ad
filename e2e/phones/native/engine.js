// What the engine's host gives beside the modules: timers, the scheduler, a few switches.
module.exports = (phone) => {
  const { now, fail, startTimer, stopTimer } = phone
  const callableModules = new Map()
  const held = new Map()
  let isResting = false

  /** Android lets the app's timers rest while the app is away; its native side goes on. */
  function startScriptTimer(run, ms, repeats) {
    const id = startTimer(() => (isResting ? held.set(id, run) : run()), ms, repeats)
    return id
  }
  function stopScriptTimer(id) {
    held.delete(id)
    stopTimer(id)
  }
  function rest(rests) {
    isResting = rests && !phone.isIos
    if (isResting) return
    for (const run of held.values()) startTimer(run)
    held.clear()
  }

  Object.assign(globalThis, {
    RN$Bridgeless: true,
    RN$isRuntimeReady: () => true,
    RN$registerCallableModule: (name, getModule) => callableModules.set(name, getModule),
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => ({}),
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
    __nativeComponentRegistry__hasComponent: () => true,
    HermesInternal: { hasPromise: () => true },
    nativePerformanceNow: now,
    // Levels: 0 log, 1 info, 2 warning, 3 error.
    nativeLoggingHook: (text, level) => level > 2 && fail(text),
    setTimeout: (callback, ms, ...values) => startScriptTimer(() => callback(...values), ms),
    setInterval: (callback, ms, ...values) => startScriptTimer(() => callback(...values), ms, true),
    requestAnimationFrame: (callback) => startScriptTimer(() => callback(now()), 16),
    clearTimeout: stopScriptTimer,
    clearInterval: stopScriptTimer,
    cancelAnimationFrame: stopScriptTimer,
    nativeRuntimeScheduler: {
      unstable_ImmediatePriority: 1,
      unstable_UserBlockingPriority: 2,
      unstable_NormalPriority: 3,
      unstable_LowPriority: 4,
      unstable_IdlePriority: 5,
      unstable_now: now,
      unstable_getCurrentPriorityLevel: () => 3,
      unstable_shouldYield: () => false,
      unstable_requestPaint() {},
      unstable_scheduleCallback(_, callback) {
        const task = { callback }
        const run = () => {
          task.callback = task.callback?.(false)
          if (task.callback) startTimer(run)
        }
        startTimer(run)
        return task
      },
      unstable_cancelCallback(task) {
        task.callback = null
      },
    },
  })
  /** Tells the app of something that happened on the phone. */
  const emit = (event, detail) => callableModules.get('RCTDeviceEventEmitter')().emit(event, detail)
  return { emit, rest }
}
