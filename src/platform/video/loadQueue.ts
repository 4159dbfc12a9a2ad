import type { VideoPlayer as ExpoPlayer } from 'expo-video'

/**
 * Replaces the clip of a player. Usually a new load cancels the running one. But on iOS, `expo-video` 57 can't cancel a
 * load that has itself cancelled another one, so the new load waits until that one has finished.
 */
export class LoadQueue {
  /** True until the new clip has loaded. */
  private isReplacing = false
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

  /** Cancels the current load: its promise resolves with false. */
  cancel() {
    this.latestRequest++
  }
}
