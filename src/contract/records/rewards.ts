import { number, object, optional, type Reader, string } from '../readers'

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

export const readReward: Reader<RewardEntry> = object({
  id: string,
  coins: number,
  content: object<RewardEntry['content']>({ headline: string }),
})

export interface RewardClaimResult {
  /** 0 when it had been claimed before. */
  coinsAdded: number
  /** An empty text leaves the screen's own in place. */
  content?: { title: string; body: string; graphic: string; cta: string }
}

export const readClaimResult: Reader<RewardClaimResult> = object({
  coinsAdded: number,
  content: optional(object<NonNullable<RewardClaimResult['content']>>({})),
})
