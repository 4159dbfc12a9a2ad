import { pgSchema, timestamp } from 'drizzle-orm/pg-core'
import { morvelaTVSupportedLanguageCodes } from '../languageCodes'

/** The database schema that holds every table and every enumerated type. */
export const morvelatv = pgSchema('morvelatv')

export const seriesLanguage = morvelatv.enum('language_enum', morvelaTVSupportedLanguageCodes)

export const timestamptz = <Name extends string>(column: Name) => timestamp(column, { withTimezone: true })
