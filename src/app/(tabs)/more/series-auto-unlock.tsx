export { SeriesAutoUnlockSettings as default } from '@/modules/histories'
