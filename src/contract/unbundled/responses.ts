import { z } from 'zod'
import { c } from '../builder'

// Responses that many routes share. An `untyped` body can contain anything.

export const untyped = c.type<unknown>()

export const responses = {
  untyped: { 200: untyped },
  created: { 201: untyped },
  untypedOrFailed: { 200: untyped, 500: untyped },
  createdOrFailed: { 201: untyped, 500: untyped },
  ok: { 200: 'OK' },
  okOrFailed: { 200: 'OK', 500: untyped },
} as const

export const message = () => z.object({ message: z.string() })
