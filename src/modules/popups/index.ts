export { PopupHandler } from './PopupHandler'
