import '@/platform/launch/startStamp'
import 'expo-router/entry'
import '@/analytics/sendErrorToSentry'
import { registerConsentListeners } from '@/consent/registerConsentListeners'
import { iterableInitializer } from '@/modules/crm'
import { branchInitializer } from '@/modules/deepLinks'
import { handleCrmLink, preparePushes } from '@/modules/messages'
import { markStoreAsInitialized } from '@/state/slices/coreSlice'
import { store } from '@/state/store'

preparePushes()
registerConsentListeners()
queueMicrotask(() => store.dispatch(markStoreAsInitialized()))

void branchInitializer.init()
iterableInitializer.onLink = handleCrmLink
void iterableInitializer.init()
