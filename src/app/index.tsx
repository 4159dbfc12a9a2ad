export { TopLevelAppIndex as default } from '@/modules/startup'
