import { z } from 'zod'

const scalar = z.union([z.string(), z.number(), z.boolean()])

/** The value of a setting: a string, number or boolean, or a list or map of these. */
export const primaryType = z.union([scalar, z.record(z.string(), scalar), z.array(scalar)])
export const primaryTypeRecord = z.record(z.string(), primaryType)
export const deepPrimaryType = z.union([primaryTypeRecord, z.record(z.string(), primaryTypeRecord)])
