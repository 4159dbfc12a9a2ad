export { OneTrustConsentBanner } from './OneTrustConsentBanner'
