export { ErrorScreen as ErrorBoundary, RootLayout as default } from '@/modules/startup'
