export { adjustService } from './adjustService'
export { getStoryData } from './getStoryData'
export { requestATT } from './requestATT'
