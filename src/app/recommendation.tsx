export { Recommendation as default } from '@/modules/recommendation'
