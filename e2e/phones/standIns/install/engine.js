// The globals that React Native's C++ side adds to the engine: timers, the scheduler, and a few switches.
module.exports = (phone) => {
  const { now, fail, startTimer, stopTimer } = phone
  const callableModules = new Map()
  const postponed = new Map()
  let arePaused = false

  /** Android pauses JavaScript timers while the app is in the background. Native code continues. */
  function startScriptTimer(run, ms, repeats) {
    const id = startTimer(() => (arePaused ? postponed.set(id, run) : run()), ms, repeats)
    return id
  }
  function stopScriptTimer(id) {
    postponed.delete(id)
    stopTimer(id)
  }
  function pauseTimers(isPaused) {
    arePaused = isPaused && !phone.isIos
    if (arePaused) return
    for (const run of postponed.values()) startTimer(run)
    postponed.clear()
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
  /** Sends an event from a native module to the app. */
  const emit = (event, detail) => callableModules.get('RCTDeviceEventEmitter')().emit(event, detail)
  return { emit, pauseTimers }
}
