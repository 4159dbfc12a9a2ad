import type { ShareAction } from 'react-native'

/** The action is "copied" if the browser has no share sheet and the text was copied to the clipboard instead. */
export type ShareResult = ShareAction | { action: 'copied'; activityType?: undefined }
