import type { ShareAction } from 'react-native'

/** Browsers without a share sheet copy the text to the clipboard. */
export type ShareResult = ShareAction | { action: 'copied'; activityType?: undefined }
