import { z } from 'zod'

export const acquisitionSurveyOptionSchema = z.object({
  key: z.string(),
  /** Texts of the option by language code. */
  label: z.record(z.string(), z.string()),
})

export const acquisitionSurveyPayloadSchema = z.object({
  options: z.array(acquisitionSurveyOptionSchema),
  /** Whether the survey also offers the option "Other". */
  includeOther: z.boolean(),
})
export type AcquisitionSurveyPayload = z.infer<typeof acquisitionSurveyPayloadSchema>
