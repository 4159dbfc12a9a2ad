import { useEffect, useState } from 'react'
import { AccountVerifiedNavHandler, DbUserMetadataUpdater } from '@/modules/account'
import { DeviceTimeValidator } from '@/modules/coins'
import { CountdownTimerActivity } from '@/modules/countdownActivity'
import { IterableActivityUpdater, IterableInit } from '@/modules/crm'
import { DeepLinkListener, DeepLinkNavigation } from '@/modules/deepLinks'
import { ManuallySetUserIdWarning } from '@/modules/devMenu'
import { ForYouPreloader } from '@/modules/forYou'
import { InAppMessageModal, NotificationsHandlers } from '@/modules/messages'
import { OnboardingFinalizer } from '@/modules/onboarding'
import { PopupHandler } from '@/modules/popups'
import { ShakerModal } from '@/modules/shaker'
import { firstScreen } from '@/platform/launch/firstScreen'
import { useAppSelector } from '@/state/hooks'
import { AppListeners } from './listeners/AppListeners'
import { ColorSchemeTracker } from './listeners/ColorSchemeTracker'
import { NavigationHistoryTracker } from './listeners/NavigationHistoryTracker'

/** Starts the features that work in the background, such as the listeners for links and notifications. */
export function FeatureInitializerAfterAppLoad() {
  const [isFirstScreenDrawn, setIsFirstScreenDrawn] = useState(false)
  useEffect(() => void firstScreen.then(() => setIsFirstScreenDrawn(true)), [])
  if (!useAppSelector((state) => state.session.isAppReady)) return null
  return (
    <>
      <PopupHandler />
      <NotificationsHandlers />
      <DeepLinkListener />
      <DeepLinkNavigation />
      <AppListeners />
      <OnboardingFinalizer />
      <NavigationHistoryTracker />
      <ShakerModal />
      <ColorSchemeTracker />
      {isFirstScreenDrawn && <LaterFeatures />}
    </>
  )
}

/** Features that can wait until the first screen is drawn. */
function LaterFeatures() {
  return (
    <>
      <DbUserMetadataUpdater />
      <DeviceTimeValidator />
      <AccountVerifiedNavHandler />
      <IterableInit />
      <IterableActivityUpdater />
      <CountdownTimerActivity />
      <ManuallySetUserIdWarning />
      <ForYouPreloader />
      <InAppMessageModal />
    </>
  )
}
