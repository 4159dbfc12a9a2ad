export { PlaylistScreen as default } from '@/modules/playlist'
