const NECESSARY = 'C0001'
const ALLOW_ALL = 1

/** What the SDKs of outside services answer, which go by what the viewer allows. */
module.exports = ({ fail, isIos, startTimer }, emit) => {
  const listening = new Set()
  let isAnswered = false
  let isAllowed = false
  // Before the viewer has answered, it's a no as well.
  const readConsent = (category) => Number(isAllowed || category === NECESSARY)
  const listenForConsentChanges = (category) => void listening.add(category)

  return {
    Adjust: {
      initSdk({ externalDeviceId, attConsentWaitingInterval }) {
        if (!externalDeviceId) fail('The attribution service starts as if the viewer had refused')
        if (isIos && !attConsentWaitingInterval)
          fail('The first report leaves before the question about tracking')
      },
      getAdid: (answer) => answer('phone'),
      getGoogleAdId: (answer) => answer('phone'),
      getIdfa: (answer) => answer(null),
      getIdfv: (answer) => answer('phone'),
      requestAppTrackingAuthorization: (answer) => answer(3),
    },
    OneTrust: {
      startSDK: async () => ({ status: true }),
      getConsentStatusForCategory: async (category) => readConsent(category),
      shouldShowBanner: async () => !isAnswered,
      listenForConsentChanges,
      async saveConsent(answer) {
        isAnswered = true
        isAllowed = answer === ALLOW_ALL
        for (const category of listening) startTimer(() => emit(category, readConsent(category)), 5)
      },
    },
    OneTrustConsentBroadcast: { listenForConsentChanges },
  }
}
