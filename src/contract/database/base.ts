import { pgSchema, timestamp } from 'drizzle-orm/pg-core'
import { morvelaTVSupportedLanguageCodes } from '../languageCodes'

/** The PostgreSQL schema of all tables and enums. */
export const morvelatv = pgSchema('morvelatv')

export const seriesLanguage = morvelatv.enum('language_enum', morvelaTVSupportedLanguageCodes)

export const timestamptz = <Name extends string>(column: Name) => timestamp(column, { withTimezone: true })
