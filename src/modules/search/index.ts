export { Search } from './Search'
export { SearchStack } from './SearchStack'
