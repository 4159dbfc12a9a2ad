interface LinkButton {
  label: string
  link: string
}

/** The content of the Live Activity. */
export interface ActivityParams {
  series: {
    title: string
    /** URL of the cover, or a file path if the cover was saved on the device. */
    cover: string
    /** End of the countdown, in ms since the epoch. */
    nextReleaseTs: number
    /** The number of the episode that will be unlocked, not its ID. */
    episodeId: number
    /** The slug of the series, not its ID. */
    seriesId: string
    currentEpisodeId: number
  }
  continueButton: LinkButton
  startAnotherStoryButton: LinkButton
  unlockedButton: LinkButton
  translation: Record<
    'chapter_id' | 'next_chapter' | 'unlocked' | 'unlocks_in' | 'next_chapter_in' | 'read',
    string
  >
}

/** The native functions for Live Activities. Each call may reject. */
export interface ActivityBridge {
  /** Returns the running activities with their parameters as JSON. */
  listOfActivities(): Promise<{ id: string; data: string }[]>
  start(params: string): Promise<{ id?: string; isSuccess?: boolean } | undefined>
  /** `useAlert` has no effect yet, because iOS only shows alerts for updates that arrive as pushes. */
  update(id: string, params: string, useAlert: 'yes' | 'no'): Promise<unknown>
  stop(id: string): Promise<unknown>
  /** Saves the image where the Live Activity can read it. */
  saveImageToSharedGroup(url: string): Promise<{ path?: string } | undefined>
  /** `brightness` is a value from 0 to 1. */
  getScreenBrightness(): Promise<{ isSuccess: boolean; brightness?: number }>
}
