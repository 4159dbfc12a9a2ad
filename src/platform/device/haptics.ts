import { ImpactFeedbackStyle, impactAsync, NotificationFeedbackType, notificationAsync } from 'expo-haptics'

const ignore = () => {}

/** Not every device can; a missing tap harms nobody. */
export const hapticLightImpact = () => void impactAsync(ImpactFeedbackStyle.Light).catch(ignore)

export const hapticError = () => void notificationAsync(NotificationFeedbackType.Error).catch(ignore)
