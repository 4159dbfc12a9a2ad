export { Home } from './home/Home'
export { getRecommendationsForSeries } from './recommendations'
export { shelvesQuery } from './shelvesQuery'
