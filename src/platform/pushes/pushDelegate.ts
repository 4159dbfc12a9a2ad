import { NativeModule, requireOptionalNativeModule } from 'expo'
import type { CrmPush } from '../services/crmSdk.types'

declare class PushDelegate extends NativeModule<{
  /** Reports pushes of Iterable, the CRM. */
  onForegroundMessage: (push: CrmPush) => void
  /** Reports all pushes. Only sent on iOS. */
  onBackgroundMessage: (push: Record<string, unknown>) => void
}> {}

/** The native module in `modules/iterable-delegate`. */
export const pushDelegate = requireOptionalNativeModule<PushDelegate>('IterableDelegate')
