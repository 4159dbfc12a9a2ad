export { DevMenuStack } from './DevMenuStack'
