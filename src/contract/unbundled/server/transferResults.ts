import { z } from 'zod'
import { TransferCoinsResult } from '../../records/transfer'

/**
 * Results of moving a user's coins and progress to another account, for clients that also track reading and listening.
 * The app uses `records/transfer` instead.
 */

export const ProgressTransferUpdate = z.object({
  seriesId: z.string(),
  beforeMaxUnlocked: z.number(),
  afterMaxUnlocked: z.number(),
})

export const ProgressIndicatorTransferUpdate = z.object({
  seriesId: z.string(),
  updatedData: z.record(z.string(), z.unknown()),
})

export const TransferProgressResult = z.object({
  success: z.boolean(),
  message: z.string(),
  readingProgressUpdates: z.array(ProgressTransferUpdate),
  listeningProgressUpdates: z.array(ProgressTransferUpdate),
  progressIndicatorUpdates: z.array(ProgressIndicatorTransferUpdate),
})

export const TransferResult = z.object({ points: TransferCoinsResult, progress: TransferProgressResult })
