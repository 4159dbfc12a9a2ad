export { activityControllerModule } from './activityControllerModule'
export { CountdownTimerActivity } from './CountdownTimerActivity'
