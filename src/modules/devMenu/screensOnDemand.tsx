import { lazy, Suspense } from 'react'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'

/** Loads a screen when it is first opened, so that browsers only download the developer menu's code for testers. */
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
