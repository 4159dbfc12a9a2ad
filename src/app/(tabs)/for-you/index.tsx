export { ForYouPage as default } from '@/modules/forYou'
