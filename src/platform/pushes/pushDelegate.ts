import { NativeModule, requireOptionalNativeModule } from 'expo'
import type { CrmPush } from '../services/crmSdk.types'

declare class PushDelegate extends NativeModule<{
  onForegroundMessage: (push: CrmPush) => void
  onBackgroundMessage: (push: Record<string, unknown>) => void
}> {}

/**
 * The native module in `modules/iterable-delegate`. Reports pushes of the CRM (Iterable) that arrive while the app is
 * in the foreground. On iOS it also reports all pushes that arrive in the background.
 */
export const pushDelegate = requireOptionalNativeModule<PushDelegate>('IterableDelegate')
