export { Recommendation } from './Recommendation'
