export { OnboardingIntroScreen as default } from '@/modules/onboarding'
