export { TabLayout as default } from '@/modules/startup'
