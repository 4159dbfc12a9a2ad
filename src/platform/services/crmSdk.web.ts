import type { CrmPush, CrmSdkSettings } from './crmSdk.types'

// The CRM's SDK is one for phones; in a browser the app speaks to the CRM through the service and its interface alone.

export const hasCrmSdk = (_apiKey: string) => false

export async function startCrmSdk(_settings: CrmSdkSettings) {}

export const setCrmUser = (_userId: string | null) => {}

export async function openCrmLink(_url: string) {}

export const addForegroundMessageListener = (_listener: (push: CrmPush) => void) => () => {}
