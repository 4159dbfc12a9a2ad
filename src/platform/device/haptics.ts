import { ImpactFeedbackStyle, impactAsync, NotificationFeedbackType, notificationAsync } from 'expo-haptics'

/** Some devices have no haptics. */
const ignore = () => {}

export const hapticLightImpact = () => void impactAsync(ImpactFeedbackStyle.Light).catch(ignore)

export const hapticError = () => void notificationAsync(NotificationFeedbackType.Error).catch(ignore)
