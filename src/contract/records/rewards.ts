import { number, optional, type Reader, record, text } from '../readers'

export interface RewardEntry {
  /** The reward's name, with which it is claimed. */
  id: string
  coins: number
  bonus: number
  claimed: boolean
  /** Claimed at the service as soon as it is tapped. */
  autoClaim: boolean
  logo: string
  link: string
  content: {
    headline: string
    actionName: string
    disabledActionName: string
    afterClaimMessageTitle?: string
    afterClaimMessageBody?: string
  }
}

export const readReward: Reader<RewardEntry> = record({
  id: text,
  coins: number,
  content: record<RewardEntry['content']>({ headline: text }),
})

export interface RewardClaimResult {
  /** 0 when it had been claimed before. */
  coinsAdded: number
  /** An empty text leaves the screen's own in place. */
  content?: { title: string; body: string; graphic: string; cta: string }
}

export const readClaimResult: Reader<RewardClaimResult> = record({
  coinsAdded: number,
  content: optional(record<NonNullable<RewardClaimResult['content']>>({})),
})
