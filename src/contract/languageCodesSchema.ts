import { z } from 'zod'
import { DEFAULT_LANGUAGE, morvelaTVSupportedLanguageCodes } from './languageCodes'

/** Returns the default language for missing and unsupported values. */
export const languageCodesSchema = z.enum(morvelaTVSupportedLanguageCodes).catch(DEFAULT_LANGUAGE)
