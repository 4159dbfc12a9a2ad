import { ImpactFeedbackStyle, impactAsync, NotificationFeedbackType, notificationAsync } from 'expo-haptics'

/** Ignores errors, because some devices can't vibrate. */
const ignore = () => {}

export const hapticLightImpact = () => void impactAsync(ImpactFeedbackStyle.Light).catch(ignore)

export const hapticError = () => void notificationAsync(NotificationFeedbackType.Error).catch(ignore)
