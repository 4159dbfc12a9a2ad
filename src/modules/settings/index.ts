export { applySystemLanguage } from './applySystemLanguage'
export { Language } from './Language'
export { Legal } from './Legal'
