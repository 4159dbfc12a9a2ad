interface LinkButton {
  label: string
  link: string
}

/** All that is drawn on the lock screen. */
export interface ActivityParams {
  series: {
    title: string
    /** An address, and once the picture is saved the path of its file. */
    cover: string
    /** When the countdown ends, in ms since the epoch. */
    nextReleaseTs: number
    /** The number of the episode that unlocks. */
    episodeId: number
    /** The slug. */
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

/** What the system offers for it; each call may fail with a message. */
export interface ActivityBridge {
  /** Those that run, each with its parameters as JSON. */
  listOfActivities(): Promise<{ id: string; data: string }[]>
  start(params: string): Promise<{ id?: string; isSuccess?: boolean } | undefined>
  /** Nothing can draw the viewer's eyes to it: the system's alert needs a push. */
  update(id: string, params: string, useAlert: 'yes' | 'no'): Promise<unknown>
  stop(id: string): Promise<unknown>
  /** The path is one that the lock screen can read. */
  saveImageToSharedGroup(url: string): Promise<{ path?: string } | undefined>
  /** From 0 to 1. */
  getScreenBrightness(): Promise<{ isSuccess: boolean; brightness?: number }>
}
