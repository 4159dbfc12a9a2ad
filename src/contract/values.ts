import { z } from 'zod'
import { promotedForPlatformTypeValues } from './constants'
import { morvelaTVSupportedLanguageCodes } from './languageCodes'

/** Small schemas that many routes share. */

export const language = z.enum(morvelaTVSupportedLanguageCodes)
export const contentPlatform = z.enum(promotedForPlatformTypeValues)

export const requiredString = z.string().min(1)
export const nonNegative = z.number().min(0)
/** Minutes from local time to UTC, as devices count them: less than 0 in the east, and whole quarters of an hour. */
export const timezoneOffset = z
  .number()
  .min(-14 * 60)
  .max(12 * 60)
  .multipleOf(15)
/** An identifier in a path or a query, where it travels as text. */
export const idParam = z.coerce.number<number>().min(0)

export const seriesPathParams = z.object({ seriesId: idParam })
export const episodePathParams = z.object({ seriesId: idParam, episodeId: idParam })

export const userQuery = z.object({ userId: z.string() })
export const requiredUserQuery = z.object({ userId: requiredString })

export const languageHeader = z.object({ language: language.optional() })
export const viewerHeaders = z.object({ 'user-id': z.string(), 'app-version': z.string().optional() })
