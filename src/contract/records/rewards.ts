import { number, object, optional, type Reader, string } from '../readers'

export interface RewardEntry {
  /** The name that claims the reward. */
  id: string
  coins: number
  bonus: number
  claimed: boolean
  /** True if a tap claims the reward. Otherwise the service grants it when the task is done. */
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
  /** 0 if the reward was claimed before. */
  coinsAdded: number
  /** Empty strings keep the texts of the screen. */
  content?: { title: string; body: string; graphic: string; cta: string }
}

export const readClaimResult: Reader<RewardClaimResult> = object({
  coinsAdded: number,
  content: optional(object<NonNullable<RewardClaimResult['content']>>({})),
})
