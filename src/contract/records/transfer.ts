import { z } from 'zod'

export const TransferBody = z.object({ fromUserId: z.string() })

export const TransferCoinsResult = z.object({
  success: z.boolean(),
  message: z.string(),
  /** Number of coins that were moved. */
  amount: z.number(),
  transferId: z.string(),
})

export const QNVProgressTransferResult = z.object({
  success: z.boolean(),
  message: z.string(),
  progressUpdates: z.unknown().optional(),
})

/** The result of moving an anonymous viewer's data to an account. */
export const QNVTransferResult = z.object({
  coins: TransferCoinsResult,
  progress: QNVProgressTransferResult,
})
export type QNVTransferResult = z.infer<typeof QNVTransferResult>
