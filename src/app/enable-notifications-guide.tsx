export { EnableNotificationsGuide as default } from '@/modules/notifications'
