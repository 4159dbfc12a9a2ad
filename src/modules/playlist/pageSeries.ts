/** Data about the series that each episode page shows. */
export interface PageSeries {
  id: number
  slug: string
  title: string
  /** Doesn't count the trailer. */
  episodeCount: number
  isOnboardingFlow: boolean
}
