// How the app starts:
// 1. `main.ts` loads this file as soon as the phone's storage can be read.
// 2. This file prepares what also works without a screen, because a push can start the app in the background.
// 3. The router renders `src/app/_layout.tsx`: `RootLayout` with the providers, and in it `RootStack` with all screens.
// 4. `StartUp` keeps the splash screen until `useAppInitialization` has loaded the viewer, the fonts and more.
// 5. `TopLevelAppIndex` opens onboarding or the tabs. `FeatureInitializerAfterAppLoad` starts the background features.

import '@/platform/launch/startStamp'
import 'expo-router/entry'
import '@/analytics/sendErrorToSentry'
import { registerTrackingListeners } from '@/analytics/visits'
import { registerConsentListeners } from '@/consent/registerConsentListeners'
import { registerTrackingServices } from '@/consent/registerTrackingServices'
import { registerIdentityListeners } from '@/modules/account'
import { adjustService } from '@/modules/attribution'
import { iterableInitializer } from '@/modules/crm'
import { branchInitializer, registerDeepLinkListeners } from '@/modules/deepLinks'
import { handleCrmLink, preparePushes } from '@/modules/messages'
import { registerNotificationListeners } from '@/modules/notifications'
import { markStoreAsInitialized } from '@/state/slices/coreSlice'
import { store } from '@/state/store'

preparePushes()
registerTrackingServices({ adjust: adjustService, branch: branchInitializer, iterable: iterableInitializer })
registerConsentListeners()
registerDeepLinkListeners()
registerIdentityListeners()
registerNotificationListeners()
registerTrackingListeners()
queueMicrotask(() => store.dispatch(markStoreAsInitialized()))

void branchInitializer.init()
iterableInitializer.onLink = handleCrmLink
void iterableInitializer.init()
