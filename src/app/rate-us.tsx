export { RateUs as default } from '@/modules/rateUs'
