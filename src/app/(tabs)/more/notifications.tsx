export { Notifications as default } from '@/modules/notifications'
