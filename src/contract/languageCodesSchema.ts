import { z } from 'zod'
import { DEFAULT_LANGUAGE, morvelaTVSupportedLanguageCodes } from './languageCodes'

/** Any other value reads as the default language, a missing one too. */
export const languageCodesSchema = z.enum(morvelaTVSupportedLanguageCodes).catch(DEFAULT_LANGUAGE)
