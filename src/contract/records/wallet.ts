import { z } from 'zod'
import type { LanguageCode } from '../languageCodes'

export interface WalletBalance {
  coinsBalance: number
  /** Without expired bonus coins. */
  bonus: number
}

/** The wallet as the web client stores it. */
export const walletSchema = z.object({ coins: z.number(), rewards: z.number().optional() })

export interface PurchaseHistoryEntry {
  storeTransactionId: string
  coins: number
  purchaseDate: string
  /** Missing if no money was paid. */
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
  /** In coins. */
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
  /** Off if null: the viewer hasn't chosen yet. */
  isAutoUnlock?: boolean | null
  maxEpisodeNumberReached: number
}
