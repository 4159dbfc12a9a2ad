import { NativeModule, requireOptionalNativeModule } from 'expo'
import type { CrmPush } from '../services/crmSdk.types'

declare class PushDelegate extends NativeModule<{
  onForegroundMessage: (push: CrmPush) => void
  onBackgroundMessage: (push: Record<string, unknown>) => void
}> {}

/** The app's own, in `modules`: of the CRM's pushes while the app is in front, and of an iPhone's background ones. */
export const pushDelegate = requireOptionalNativeModule<PushDelegate>('IterableDelegate')
