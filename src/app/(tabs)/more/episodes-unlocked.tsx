export { EpisodesUnlocked as default } from '@/modules/histories'
