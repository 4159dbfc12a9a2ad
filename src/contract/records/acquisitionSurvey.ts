import { z } from 'zod'

export const acquisitionSurveyOptionSchema = z.object({
  key: z.string(),
  /** By language code. */
  label: z.record(z.string(), z.string()),
})

export const acquisitionSurveyPayloadSchema = z.object({
  options: z.array(acquisitionSurveyOptionSchema),
  /** Adds an option "Other". */
  includeOther: z.boolean(),
})
export type AcquisitionSurveyPayload = z.infer<typeof acquisitionSurveyPayloadSchema>
