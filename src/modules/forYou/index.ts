export { ForYouPage } from './ForYouPage'
export { ForYouPreloader } from './ForYouPreloader'
