import '@/platform/startStamp'
import 'expo-router/entry'
import '@/analytics/sendErrorToSentry'
import { registerConsentListeners } from '@/consent/registerConsentListeners'
import { branchInitializer } from '@/modules/deepLinks'
import { markStoreAsInitialized } from '@/state/slices/coreSlice'
import { store } from '@/state/store'

registerConsentListeners()
queueMicrotask(() => store.dispatch(markStoreAsInitialized()))

void branchInitializer.init()
