import type { CrmPush, CrmSdkSettings } from './crmSdk.types'

// The CRM's SDK only exists for phones. In browsers, the app uses the CRM's HTTP interface.

export const hasCrmSdk = (_apiKey: string) => false

export async function startCrmSdk(_settings: CrmSdkSettings) {}

export const setCrmUser = (_userId: string | null) => {}

export async function openCrmLink(_url: string) {}

export const addForegroundMessageListener = (_listener: (push: CrmPush) => void) => () => {}
