const NECESSARY = 'C0001'
const ALLOW_ALL = 1

/** The link service's error messages for a viewer who doesn't allow tracking, and for a lost connection. */
const trackingRefused = {
  ios: 'User tracking is disabled and the request is not allowed',
  android: 'Trouble initializing Branch. Tracking is disabled.',
}
const offline = {
  ios: 'Trouble reaching the Branch servers, please try again shortly.',
  android:
    'Trouble initializing Branch. Branch API Error: poor network connectivity. Please try again later.',
}

/** Replaces the SDKs of outside services for attribution, consent, links and the CRM. */
module.exports = ({ connection, fail, isIos, memory, startTimer }, screen, { tappedPush }, emit) => {
  const system = isIos ? 'ios' : 'android'

  const consentListeners = new Set()
  // Until the viewer has chosen, only the necessary category is allowed.
  const readConsent = (category) => Number(memory.consent === true || category === NECESSARY)
  const listenForConsentChanges = (category) => void consentListeners.add(category)
  const emitConsent = () => {
    for (const category of consentListeners) emit(category, readConsent(category))
  }
  function saveConsent(isAllowed) {
    memory.consent = isAllowed
    startTimer(emitConsent, 5)
  }

  function takeFirstLink(service) {
    const link = memory.firstLink?.[service]
    if (link) memory.firstLink = undefined
    return link
  }

  let hasTrackingChoice = false
  let isLaunchLinkKnown = false
  const linkEvents = {
    INIT_SESSION_START: 'RNBranch.initSessionStart',
    INIT_SESSION_SUCCESS: 'RNBranch.initSessionSuccess',
    INIT_SESSION_ERROR: 'RNBranch.initSessionError',
  }
  /** `branch.json` defers the link service's first session until the app listens for links. */
  let isFirstSessionDeferred = true
  /** The link service starts a session at each launch of the app and each return to it. */
  async function startLinkSession() {
    if (isFirstSessionDeferred) return
    const transfer = () => (memory.isLinkServiceBlocked ? Promise.reject() : connection.transfer())
    const error = memory.isLinkTrackingOff
      ? trackingRefused[system]
      : await transfer().then(
          () => null,
          () => offline[system],
        )
    const { INIT_SESSION_ERROR, INIT_SESSION_SUCCESS } = linkEvents
    // If tracking is refused, iOS emits the error immediately, so the app misses it if it starts to listen later.
    const run = error === trackingRefused.ios ? (callback) => callback() : startTimer
    // The response takes longer than the app needs to ask for consent.
    run(() => {
      isLaunchLinkKnown = true
      const params = error ? {} : (takeFirstLink('fromLinkService') ?? { '+clicked_branch_link': false })
      if (!error) memory.linkData = params
      emit(error ? INIT_SESSION_ERROR : INIT_SESSION_SUCCESS, { params, error, uri: null })
    }, 1000)
  }

  /** Passes a link from the CRM to the app, which can open it itself or leave that to the SDK. */
  const emitCrmLink = (url) =>
    startTimer(
      () => emit('handleUrlCalled', { url, context: { action: { type: 'openUrl', data: url }, source: 0 } }),
      50,
    )
  let areMessagesPaused = false

  const modules = {
    Adjust: {
      initSdk({ externalDeviceId, attConsentWaitingInterval }) {
        if (memory.consent === undefined) fail('The attribution service starts before the viewer has decided')
        if (Boolean(externalDeviceId) !== memory.consent)
          fail("The attribution service starts against the viewer's decision")
        if (isIos && memory.consent && !attConsentWaitingInterval)
          fail('The attribution service sends its first report before iOS has asked about tracking')
        startTimer(() => {
          const deeplink = takeFirstLink('fromAttribution')
          if (deeplink) emit('adjust_deferredDeeplinkReceived', { deeplink })
        }, 1000)
      },
      /** The SDK gets this id with the attribution service's first response, so it never calls back while offline. */
      getAdid: (callback) =>
        void connection.transfer().then(
          () => callback('phone'),
          () => {},
        ),
      getGoogleAdId: (callback) => callback('phone'),
      getIdfa: (callback) => callback(null),
      getIdfv: (callback) => callback('phone'),
      requestAppTrackingAuthorization: (callback) => callback(3),
    },
    OneTrust: {
      /** At each launch, the SDK emits all stored choices as if they had changed. */
      async startSDK() {
        startTimer(emitConsent, 100)
        return { status: true }
      },
      getConsentStatusForCategory: async (category) => readConsent(category),
      shouldShowBanner: async () => memory.consent === undefined,
      listenForConsentChanges,
      saveConsent: async (type) => saveConsent(type === ALLOW_ALL),
      /** Simulates a viewer who saves their choices in the consent settings. */
      showPreferenceCenterUI() {
        if (isIos && screen.hasView('ModalHostView'))
          fail('iOS shows nothing above a window that is being dismissed')
        startTimer(() => saveConsent(!memory.willRefuseConsent), 300)
      },
    },
    OneTrustConsentBroadcast: { listenForConsentChanges },
    RNBranch: {
      ...linkEvents,
      disableTracking(isOff) {
        if (!isLaunchLinkKnown) fail('The app changes the choice on tracking before it knows the launch link')
        hasTrackingChoice = true
        memory.isLinkTrackingOff = isOff
        if (!isOff) return
        memory.linkData = undefined
        takeFirstLink('fromLinkService')
      },
      getLatestReferringParams: async () => memory.linkData ?? {},
      notifyNativeToInit() {
        isFirstSessionDeferred = false
        void startLinkSession()
        if (isIos) return
        // On real phones, Android emits this error after each system dialog. The app must ignore it.
        const error = 'Warning. Session initialization already happened.'
        startTimer(() => emit(linkEvents.INIT_SESSION_ERROR, { params: {}, error, uri: null }), 100)
      },
    },
    RNIterableAPI: {
      /** On iOS, this also opens the link of a tapped push, and waits until the CRM's messages are loaded. */
      async initializeWithApiKey() {
        if (!isIos)
          startTimer(
            () =>
              areMessagesPaused || fail("On Android each of the CRM's messages would block the main thread"),
            300,
          )
        else if (tappedPush) emitCrmLink(tappedPush.notification.request.trigger.payload.url)
        if (isIos) await connection.transfer()
        return true
      },
      setAutoDisplayPaused(isPaused) {
        areMessagesPaused = isPaused
      },
      /** Simulates a link that the CRM can't resolve. It reaches the app unchanged. */
      async handleAppLink(url) {
        emitCrmLink(url)
        return true
      },
    },
  }

  return {
    modules,
    startLinkSession: () => void startLinkSession(),
    hasTrackingChoice: () => hasTrackingChoice,
  }
}
