export { Language } from './Language'
export { Legal } from './Legal'
