import type { z } from 'zod'
import { type LanguageCode, morvelaTVSupportedLanguageCodes } from '../languageCodes'

/** Returns an object that selects the given columns in zod's `omit` and `pick`. */
export const columns = <Name extends string>(...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, true])) as Record<Name, true>

/** Returns an object with the same schema for each language code. */
export const perLanguage = <Schema extends z.ZodType>(schema: Schema) =>
  Object.fromEntries(morvelaTVSupportedLanguageCodes.map((code) => [code, schema])) as Record<
    LanguageCode,
    Schema
  >
