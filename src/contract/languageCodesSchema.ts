import { z } from 'zod'
import { DEFAULT_LANGUAGE, morvelaTVSupportedLanguageCodes } from './languageCodes'

/** Replaces missing and unsupported languages with the default language. */
export const languageCodesSchema = z.enum(morvelaTVSupportedLanguageCodes).catch(DEFAULT_LANGUAGE)
