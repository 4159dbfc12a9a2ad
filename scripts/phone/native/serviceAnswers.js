const NECESSARY = 'C0001'
const ALLOW_ALL = 1
const LINK_SERVICE_ERROR = 'RNBranch.initSessionError'

/** What the SDKs of outside services answer, which go by what the viewer allows. */
module.exports = ({ fail, isIos, memory, startTimer }, screen, emit) => {
  const listening = new Set()
  // Before the viewer has answered, it's a no as well.
  const readConsent = (category) => Number(memory.consent === true || category === NECESSARY)
  const listenForConsentChanges = (category) => void listening.add(category)
  function answer(isYes) {
    memory.consent = isYes
    for (const category of listening) startTimer(() => emit(category, readConsent(category)), 5)
  }

  return {
    Adjust: {
      initSdk({ externalDeviceId, attConsentWaitingInterval }) {
        if (!externalDeviceId) fail('The attribution service starts as if the viewer had refused')
        if (isIos && !attConsentWaitingInterval)
          fail('The first report leaves before the question about tracking')
      },
      getAdid: (tell) => tell('phone'),
      getGoogleAdId: (tell) => tell('phone'),
      getIdfa: (tell) => tell(null),
      getIdfv: (tell) => tell('phone'),
      requestAppTrackingAuthorization: (tell) => tell(3),
    },
    OneTrust: {
      startSDK: async () => ({ status: true }),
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
      getConstants: () => ({ INIT_SESSION_ERROR: LINK_SERVICE_ERROR }),
      /** What Android tells at each return from a system dialog. */
      notifyNativeToInit() {
        const error = 'Warning. Session initialization already happened.'
        startTimer(() => emit(LINK_SERVICE_ERROR, { params: {}, error, uri: null }), 100)
      },
    },
  }
}
