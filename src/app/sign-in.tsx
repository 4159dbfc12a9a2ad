export { SignIn as default } from '@/modules/signIn'
