import { z } from 'zod'
import type { LanguageCode } from '../languageCodes'

export interface WalletBalance {
  coinsBalance: number
  /** Bonus coins that have not expired. */
  bonus: number
}

/** The wallet as the web client saves it. */
export const walletSchema = z.object({ coins: z.number(), rewards: z.number().optional() })

export interface PurchaseHistoryEntry {
  storeTransactionId: string
  coins: number
  purchaseDate: string
  /** Absent when no money was paid. */
  priceString?: string
  /** Names the account that the coins came over from. */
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
  /** Coins paid. */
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
  /** Null: never chosen, which counts as off. */
  isAutoUnlock?: boolean | null
  maxEpisodeNumberReached: number
}
