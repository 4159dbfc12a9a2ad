export { OnboardingNotificationsScreen as default } from '@/modules/onboarding'
