import { z } from 'zod'
import { TransferCoinsResult } from '../../records/transfer'

/** A transfer's result in the form that the products share; `records/transfer` has this product's own. */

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
