import { z } from 'zod'
import { promotedForPlatformTypeValues } from './constants'
import { morvelaTVSupportedLanguageCodes } from './languageCodes'

// Schemas that many routes share.

export const language = z.enum(morvelaTVSupportedLanguageCodes)
export const contentPlatform = z.enum(promotedForPlatformTypeValues)

export const requiredString = z.string().min(1)
export const nonNegative = z.number().min(0)
/** A time zone as returned by `Date.getTimezoneOffset()`: in minutes, and negative east of Greenwich. */
export const timezoneOffset = z
  .number()
  .min(-14 * 60)
  .max(12 * 60)
  .multipleOf(15)
/** A numeric id in a path or a query, where it is sent as a string. */
export const idParam = z.coerce.number<number>().min(0)

export const seriesPathParams = z.object({ seriesId: idParam })
export const episodePathParams = z.object({ seriesId: idParam, episodeId: idParam })

export const userQuery = z.object({ userId: z.string() })
export const requiredUserQuery = z.object({ userId: requiredString })

export const languageHeader = z.object({ language: language.optional() })
export const viewerHeaders = z.object({ 'user-id': z.string(), 'app-version': z.string().optional() })
