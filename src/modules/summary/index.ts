export { Summary } from './Summary'
