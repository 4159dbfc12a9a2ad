import type { ResumePoint } from '@/contract/records/progress'

/** What an open player remembers about the viewer, in order to report their progress. */
export interface WatchState {
  /** The series has ended, or the player is about to reopen. Nothing is reported any more. */
  isDone: boolean
  /** Another screen is in front of the player. It may lead to a second player of this series. */
  isCovered: boolean
  /** The viewer has chosen where to watch: with a link, a swipe, the episode list or the slider. */
  hasChosen: boolean
  /** The time when playback stopped. Undefined while an episode plays or loads. */
  stoppedAt: number | undefined
  /** The last point that was reported. Until the first report, this is the stored progress. */
  reported: ResumePoint | undefined
}

export type WatchEvent =
  /** An episode comes into view and loads, or leaves the view. */
  | 'enter'
  | 'leave'
  | 'play'
  | 'pause'
  | 'choose'
  /** Another screen opens in front of the player, or closes. */
  | 'cover'
  | 'uncover'
  | 'return to app'
  | 'end'

/** After a pause of this length, the viewer may have watched on another device. */
const LONG_PAUSE_MS = 15_000

export const isAfterLongPause = ({ stoppedAt }: WatchState, event: WatchEvent, now: number) =>
  (event === 'enter' || event === 'play') && stoppedAt !== undefined && now - stoppedAt > LONG_PAUSE_MS

export function changeWatch(watch: WatchState, event: WatchEvent, now: number): WatchState {
  const hasChosen = watch.hasChosen && !isAfterLongPause(watch, event, now)
  switch (event) {
    case 'enter':
      return { ...watch, hasChosen, stoppedAt: undefined }
    case 'leave':
      return { ...watch, stoppedAt: watch.stoppedAt ?? now }
    case 'play':
      return { ...watch, hasChosen, stoppedAt: undefined }
    case 'pause':
      return { ...watch, stoppedAt: now }
    case 'choose':
      return { ...watch, hasChosen: true, stoppedAt: watch.stoppedAt === undefined ? undefined : now }
    case 'cover':
      return { ...watch, isCovered: true }
    case 'uncover':
      return { ...watch, isCovered: false }
    case 'return to app':
      return { ...watch, hasChosen: false }
    case 'end':
      return { ...watch, isDone: true }
  }
}
