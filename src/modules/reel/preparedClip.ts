import { createVideoPlayer } from '@/platform/video'
import type { VideoPlayer } from '@/platform/video.types'
import type { ClipSource } from './createClip'
import type { PlaybackInfo } from './usePlayback'

type Start = Pick<ClipSource, 'uri' | 'positionMillis'>

interface PreparedClip {
  start: Start
  player: VideoPlayer
  known: Pick<PlaybackInfo, 'status' | 'hasFrame'>
}

/** In ms: a screen that gives way to a player is gone before that has opened. */
const HANDOVER_TIME = 1000

let prepared: PreparedClip | undefined

function drop() {
  prepared?.player.release()
  prepared = undefined
}

/**
 * Loads the beginning of a clip that is likely to be next, in place of the one before. The reel that begins with it
 * takes it over. Gives a function that lets it go.
 */
export function prepareClip(start: Start) {
  drop()
  const player = createVideoPlayer()
  const clip: PreparedClip = { start, player, known: { status: 'loading', hasFrame: false } }
  prepared = clip
  const dropThis = () => {
    if (prepared === clip) drop()
  }
  player.listen({
    ready: () => {
      clip.known.status = 'ready'
    },
    frame: () => {
      clip.known.hasFrame = true
    },
    outside: () => player.pause(),
    // Nobody has asked for it. Whoever does loads it anew.
    error: dropThis,
  })
  player.load(start.uri, start.positionMillis)
  return () => void setTimeout(dropThis, HANDOVER_TIME)
}

/** Its player, which may have another clip. */
export function takePreparedClip({ uri, positionMillis }: Start) {
  if (!prepared) return
  const { start, player, known } = prepared
  prepared = undefined
  const isSame = start.uri === uri && start.positionMillis === positionMillis
  return { player, known: isSame ? known : undefined }
}
