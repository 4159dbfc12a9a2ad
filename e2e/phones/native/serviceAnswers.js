const NECESSARY = 'C0001'
const ALLOW_ALL = 1

/** Why the link service gives no facts of an opening, in its own words. */
const refused = {
  ios: 'User tracking is disabled and the request is not allowed',
  android: 'Trouble initializing Branch. Tracking is disabled.',
}
const lost = {
  ios: 'Trouble reaching the Branch servers, please try again shortly.',
  android:
    'Trouble initializing Branch. Branch API Error: poor network connectivity. Please try again later.',
}

/** What the SDKs of outside services answer, which go by what the viewer allows. */
module.exports = ({ fail, isIos, line, memory, startTimer }, screen, { tap }, emit) => {
  const system = isIos ? 'ios' : 'android'

  const listening = new Set()
  // Before the viewer has answered, it's a no as well.
  const readConsent = (category) => Number(memory.consent === true || category === NECESSARY)
  const listenForConsentChanges = (category) => void listening.add(category)
  const tellConsent = () => {
    for (const category of listening) emit(category, readConsent(category))
  }
  function answer(isYes) {
    memory.consent = isYes
    startTimer(tellConsent, 5)
  }

  let isLinkServiceTold = false
  const linkEvents = {
    INIT_SESSION_START: 'RNBranch.initSessionStart',
    INIT_SESSION_SUCCESS: 'RNBranch.initSessionSuccess',
    INIT_SESSION_ERROR: 'RNBranch.initSessionError',
  }
  /** `branch.json` defers the first session until the app listens. */
  let isLinkServiceDeferred = true
  /** Starts a session, as the link service does at each return to the app. */
  async function openLinkService() {
    if (isLinkServiceDeferred) return
    const error = memory.isLinkTrackingOff
      ? refused[system]
      : await line.carry().then(
          () => null,
          () => lost[system],
        )
    const { INIT_SESSION_ERROR, INIT_SESSION_SUCCESS } = linkEvents
    const params = error ? {} : { '+clicked_branch_link': false }
    // An iPhone's knows at once that it may not ask, and nobody hears that who isn't listening yet.
    const tell = error === refused.ios ? (run) => run() : startTimer
    tell(() => emit(error ? INIT_SESSION_ERROR : INIT_SESSION_SUCCESS, { params, error, uri: null }))
  }

  /** The CRM hands a link over to the app, which may leave it to the SDK to open it. */
  const handCrmLink = (url) =>
    startTimer(
      () => emit('handleUrlCalled', { url, context: { action: { type: 'openUrl', data: url }, source: 0 } }),
      50,
    )
  let isCrmQuiet = false

  const answers = {
    Adjust: {
      initSdk({ externalDeviceId, attConsentWaitingInterval }) {
        if (!externalDeviceId) fail('The attribution service starts as if the viewer had refused')
        if (isIos && !attConsentWaitingInterval)
          fail('The first report leaves before the question about tracking')
      },
      /** It comes with the service's first answer. */
      getAdid: (tell) =>
        void line.carry().then(
          () => tell('phone'),
          () => {},
        ),
      getGoogleAdId: (tell) => tell('phone'),
      getIdfa: (tell) => tell(null),
      getIdfv: (tell) => tell('phone'),
      requestAppTrackingAuthorization: (tell) => tell(3),
    },
    OneTrust: {
      /** At each start it tells all that it knows, as if that had changed. */
      async startSDK() {
        startTimer(tellConsent, 100)
        return { status: true }
      },
      getConsentStatusForCategory: async (category) => readConsent(category),
      shouldShowBanner: async () => memory.consent === undefined,
      listenForConsentChanges,
      saveConsent: async (kind) => answer(kind === ALLOW_ALL),
      /** The viewer allows everything there. */
      showPreferenceCenterUI() {
        if (isIos && screen.hasView('ModalHostView'))
          fail('An iPhone opens nothing above a window that is leaving')
        startTimer(() => answer(true), 300)
      },
    },
    OneTrustConsentBroadcast: { listenForConsentChanges },
    RNBranch: {
      ...linkEvents,
      disableTracking(isOff) {
        isLinkServiceTold = true
        memory.isLinkTrackingOff = isOff
      },
      /** Android also tells of each system dialog that has gone. */
      notifyNativeToInit() {
        isLinkServiceDeferred = false
        void openLinkService()
        if (isIos) return
        const error = 'Warning. Session initialization already happened.'
        startTimer(() => emit(linkEvents.INIT_SESSION_ERROR, { params: {}, error, uri: null }), 100)
      },
    },
    RNIterableAPI: {
      /** An iPhone's SDK has kept a tapped push. It answers once it has the CRM's messages. */
      async initializeWithApiKey() {
        if (!isIos)
          startTimer(() => isCrmQuiet || fail("Android's main thread waits for the app at each message"), 300)
        else if (tap) handCrmLink(tap.notification.request.trigger.payload.url)
        if (isIos) await line.carry()
        return true
      },
      setAutoDisplayPaused(isPaused) {
        isCrmQuiet = isPaused
      },
      /** What it can't resolve it gives back as it was. */
      async handleAppLink(url) {
        handCrmLink(url)
        return true
      },
    },
  }

  return {
    answers,
    comeBack: () => void openLinkService(),
    isLinkServiceTold: () => isLinkServiceTold,
  }
}
