import { z } from 'zod'
import type { LanguageCode } from '../languageCodes'

export interface WalletBalance {
  coinsBalance: number
  /** Bonus coins that haven't expired. */
  bonus: number
}

/** The wallet as the web client stores it. */
export const walletSchema = z.object({ coins: z.number(), rewards: z.number().optional() })

export interface PurchaseHistoryEntry {
  storeTransactionId: string
  coins: number
  purchaseDate: string
  /** Missing if the viewer paid no money for the coins. */
  priceString?: string
  /** Set for coins that were moved from an anonymous viewer. */
  metadata?: { transferFromUserId?: string }
}

export interface BonusHistoryEntry {
  id: number | string
  createdAt: string
  expires: string
  initialBonus: number
  redeemedBonus: number
}

export interface UnlockedEpisodeEntry {
  episodeId: number
  seriesTitle: string
  episodeNumber: number
  /** Price in coins. */
  cost: number
  autoUnlocked: boolean
  language?: LanguageCode
  timestamp: string
  unlockType: 'coins' | 'customer-support-team' | 'countdown-elapsed' | 'unknown'
}

export interface SeriesAutoUnlockSetting {
  seriesId: number
  seriesTitle: string
  coverUrl: string
  /** Null if the viewer hasn't chosen yet. Auto-unlock is then off. */
  isAutoUnlock?: boolean | null
  maxEpisodeNumberReached: number
}
