import type { VideoPlayer as ExpoPlayer } from 'expo-video'

/**
 * Replaces the clip of a player. A new load cancels the running one, but when that has ended, `expo-video` 57 on iOS
 * also forgets the new load. A third load couldn't cancel it, and the slower clip would stay, so the third one waits.
 */
export class LoadQueue {
  /** Until the new clip has loaded, iOS keeps the previous one in the player. */
  isReplacing = false
  private latestRequest = 0
  private forgottenLoad: Promise<unknown> | undefined

  constructor(private readonly player: ExpoPlayer) {}

  /** Resolves with false if another load has replaced this one. */
  async load(uri: string) {
    const request = ++this.latestRequest
    const isOverlapping = this.isReplacing
    this.isReplacing = true
    try {
      if (this.forgottenLoad) await this.forgottenLoad
      if (request !== this.latestRequest) return false
      const load = this.player.replaceAsync(uri)
      if (isOverlapping) this.forgottenLoad = load.catch(() => {})
      await load
    } catch (error) {
      if (request === this.latestRequest) throw error
    }
    if (request !== this.latestRequest) return false
    this.isReplacing = false
    return true
  }

  /** Ignores the result of the running load. */
  cancel() {
    this.latestRequest++
  }
}
