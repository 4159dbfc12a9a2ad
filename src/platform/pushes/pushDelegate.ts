import { NativeModule, requireOptionalNativeModule } from 'expo'
import type { CrmPush } from '../services/crmSdk.types'

declare class PushDelegate extends NativeModule<{
  onForegroundMessage: (push: CrmPush) => void
  onBackgroundMessage: (push: Record<string, unknown>) => void
}> {}

/**
 * The native module in `modules/iterable-delegate`. Emits the CRM's pushes in the foreground, and all background pushes
 * on iOS.
 */
export const pushDelegate = requireOptionalNativeModule<PushDelegate>('IterableDelegate')
