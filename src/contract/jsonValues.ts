import { z } from 'zod'

const scalar = z.union([z.string(), z.number(), z.boolean()])

/** A configuration value: a single one, a list or a map. */
export const primaryType = z.union([scalar, z.record(z.string(), scalar), z.array(scalar)])
export const primaryTypeRecord = z.record(z.string(), primaryType)
export const deepPrimaryType = z.union([primaryTypeRecord, z.record(z.string(), primaryTypeRecord)])
