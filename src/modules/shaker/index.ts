export { ShakerModal } from './ShakerModal'
