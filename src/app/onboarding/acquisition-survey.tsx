export { OnboardingAcquisitionSurveyScreen as default } from '@/modules/onboarding'
