export { Language } from './Language'
export { Legal } from './Legal'
export { takeSystemLanguage } from './takeSystemLanguage'
