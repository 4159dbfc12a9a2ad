import { Share } from 'react-native'
import type { ShareResult } from './share.types'

/** Offers a text to other apps, and tells what came of it. */
export const share = (message: string): Promise<ShareResult> => Share.share({ message })
