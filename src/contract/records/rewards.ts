import { number, object, optional, type Reader, string } from '../readers'

export interface RewardEntry {
  /** Sent to the service to claim the reward. */
  id: string
  coins: number
  bonus: number
  claimed: boolean
  /** True if the viewer gets the reward for opening the task. Otherwise the service grants it when the task is done. */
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
  /** 0 if the viewer had already claimed the reward. */
  coinsAdded: number
  /** Texts and image for the result screen. An empty string stands for the app's default. */
  content?: { title: string; body: string; graphic: string; cta: string }
}

export const readClaimResult: Reader<RewardClaimResult> = object({
  coinsAdded: number,
  content: optional(object<NonNullable<RewardClaimResult['content']>>({})),
})
