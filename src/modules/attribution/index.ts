export { adjustService } from './adjustService'
export { getStoryData } from './getStoryData'
