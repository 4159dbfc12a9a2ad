import { z } from 'zod'

export const TransferBody = z.object({ fromUserId: z.string() })

export const TransferCoinsResult = z.object({
  success: z.boolean(),
  message: z.string(),
  /** The coins moved. */
  amount: z.number(),
  transferId: z.string(),
})

export const QNVProgressTransferResult = z.object({
  success: z.boolean(),
  message: z.string(),
  progressUpdates: z.unknown().optional(),
})

/** What moved from one account to another. */
export const QNVTransferResult = z.object({
  coins: TransferCoinsResult,
  progress: QNVProgressTransferResult,
})
export type QNVTransferResult = z.infer<typeof QNVTransferResult>
