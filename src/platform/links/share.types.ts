import type { ShareAction } from 'react-native'

/** A browser without a sheet for it has the text in the clipboard instead. */
export type ShareResult = ShareAction | { action: 'copied'; activityType?: undefined }
