import { Share, type ShareAction } from 'react-native'

/** Offers a text to other apps, and tells what came of it. */
export const share = (message: string): Promise<ShareAction> => Share.share({ message })
