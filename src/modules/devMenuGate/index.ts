export { isDevMenuUnlocked } from './access'
export { DevMenuGate } from './DevMenuGate'
