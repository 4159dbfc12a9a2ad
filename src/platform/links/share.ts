import { Share } from 'react-native'
import type { ShareResult } from './share.types'

export const share = (message: string): Promise<ShareResult> => Share.share({ message })
