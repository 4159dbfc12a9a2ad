import { z } from 'zod'
import { orientation } from '../../database/videoProcessing'

export const orientationSchema = z.enum(orientation.enumValues)

/** The part of a video that becomes one episode. */
export const SplitRange = z.object({ startTimestamp: z.string(), endTimestamp: z.string() })

export const pageHeader = z.object({ pagination: z.coerce.number<number>().optional() })
export const filterQuery = z.object({ filter: z.string().optional() })
