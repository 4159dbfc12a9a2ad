import { z } from 'zod'
import { orientation } from '../../database/videoProcessing'

export const orientationSchema = z.enum(orientation.enumValues)

/** One cut of a series' film. */
export const SplitRange = z.object({ startTimestamp: z.string(), endTimestamp: z.string() })

export const pageHeader = z.object({ pagination: z.coerce.number<number>().optional() })
export const filterQuery = z.object({ filter: z.string().optional() })
