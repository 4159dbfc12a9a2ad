export { OnboardingLoadingSeriesScreen as default } from '@/modules/onboarding'
