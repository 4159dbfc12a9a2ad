/*
 * Defines the allowed values and defaults of the encoder options and joins them into one flags
 * schema. The defaults are separate constants: the schema does not fill them in, so a caller must
 * apply them before validation.
 */
import { z } from 'zod'

/** FFmpeg's options for splitting the video of a series into episodes. */

export const presetLiterals = [
  'default',
  'slow',
  'medium',
  'fast',
  'hp',
  'hq',
  'bd',
  'll',
  'llhq',
  'llhp',
  'lossless',
  'losslesshp',
  'p1',
  'p2',
  'p3',
  'p4',
  'p5',
  'p6',
  'p7',
] as const
export const presetSchema = z.enum(presetLiterals)
export const DEFAULT_PRESET = 'p5'

/**
 * Both limits are included and fractions pass, so 0, 23.5 and 51 are valid.
 */
export const crfSchema = z.number().min(0, 'Must be 0 or greater.').max(51, 'Must be 51 or lower.')
export const DEFAULT_CRF = 23

export const caLiterals = ['aac', 'copy', 'pcm', 'alac', 'mp3'] as const
export const caSchema = z.enum(caLiterals)
export const DEFAULT_CA = 'copy'

/**
 * Accepts an empty string or digits with an optional k or M: "128k", "2M" and "96000" pass. Case
 * matters, so "128K" fails, and so does "1.5M".
 */
export const baSchema = z.string().regex(/^(|\d+(k|M)?)$/)
/**
 * Typed as a set of plain strings so that has() can be called with any codec name.
 */
export const CODECS_THAT_REQUIRE_BA: ReadonlySet<string> = new Set(['aac', 'mp3'])
export const DEFAULT_BA = undefined

export const outputContainerLiterals = ['mp4', 'mov', 'mkv', 'webm'] as const
export const outputContainerSchema = z.enum(outputContainerLiterals)
export const DEFAULT_OUTPUT_CONTAINER = 'mp4'

export const experimentalAudioSyncLiterals = ['enabled', 'disabled', 'auto'] as const
export const experimentalAudioSyncSchema = z.enum(experimentalAudioSyncLiterals)
export const DEFAULT_EXPERIMENTAL_AUDIO_SYNC = 'auto'

/**
 * The last check spans two fields: { ca: 'aac' } without ba is refused, while 'copy' needs no
 * bitrate. The error is attached to ba, so a form can show it at that input.
 */
export const ffmpegFlagsSchema = z
  .object({
    preset: presetSchema,
    crf: crfSchema,
    ca: caSchema,
    ba: baSchema.optional(),
    useExperimentalStreamMapping: z.boolean().optional(),
    useExperimentalAudioSync: experimentalAudioSyncSchema.optional(),
    outputContainer: outputContainerSchema.optional(),
  })
  .refine(({ ca, ba }) => ba !== undefined || !CODECS_THAT_REQUIRE_BA.has(ca), {
    path: ['ba'],
    message: 'Audio bitrate (b:a) is required when using "aac" or "mp3" audio codec (c:a).',
  })
