export { OnboardingStack as default } from '@/modules/onboarding'
