import { z } from 'zod'

export { walletSchema } from '../../records/wallet'

/** Ids by which the attribution service recognizes a device. */
export const appAttributionSchema = z.object({
  adid: z.string(),
  idfa: z.string().optional(),
  idfv: z.string().optional(),
})

/** Names of the query parameters in links between the app and web pages. */
export const QUERY_PARAM = {
  idToken: 'idToken',
  sessionId: 'session_id',
  qrSessionId: 'qr_session_id',
  passwordResetEmailSent: 'password_reset_email_sent',
  secureUserId: 'secure_user_id',
  emailVerified: 'email-verified',
  debug: 'debug',
  adid: 'adid',
  idfa: 'idfa',
  idfv: 'idfv',
  appVersion: 'appVersion',
  mode: 'mode',
  storeCountryCode: 'storeCountryCode',
  languageCode: 'languageCode',
  data: 'data',
  progressRedirect: 'progress_redirect',
  returnUrl: 'return_url',
  failUrl: 'fail_url',
  state: 'state',
  overrideBranch: 'override_branch',
  source: 'source',
  showCookiesBanner: 'show_cookies_banner',
  seriesId: 'series_id',
  seriesSlug: 'series_slug',
  episodeNumber: 'episode_number',
  episodeId: 'episode_id',
  branchId: 'branch_id',
  branchName: 'branch_name',
  metadataTestVariantId: 'metadata_test_variant_id',
  metadataTestVariantName: 'metadata_test_variant_name',
} as const

/** Properties of a visitor that the flag service uses to choose the flags of the web pages. */
export const unleashContextProperties = z.object({
  os: z.string(),
  appVersion: z.string(),
  country: z.string(),
  userAgeInDays: z.string(),
  language: z.string(),
  userCreationDate_YYYYMMDDhhmmss: z.string(),
})

export const requiredAdditionalContextProperties = z.object({ language: z.string().optional() })
