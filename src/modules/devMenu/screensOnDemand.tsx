import { lazy, Suspense } from 'react'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'

/** Puts the screens into a script of their own, which browsers only load for testers. */
function onDemand(name: keyof typeof import('./screens')) {
  const Screen = lazy(async () => ({ default: (await import('./screens'))[name] }))
  return () => (
    <Suspense fallback={<LoadingSpinnerFullScreen />}>
      <Screen />
    </Suspense>
  )
}

export const DevMenu = onDemand('DevMenu')
export const NavigationHistory = onDemand('NavigationHistory')
export const DevDeveloperScreen = onDemand('DevDeveloperScreen')
export const ContentBranchesScreen = onDemand('ContentBranchesScreen')
export const UnleashABTestScreen = onDemand('UnleashABTestScreen')
export const StoreDevScreen = onDemand('StoreDevScreen')
export const RateUsDebug = onDemand('RateUsDebug')
export const StorageInfo = onDemand('StorageInfo')
export const UserInfo = onDemand('UserInfo')
export const Restart = onDemand('Restart')
