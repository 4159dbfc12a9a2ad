export { OnboardingGenreSelection as default } from '@/modules/onboarding'
