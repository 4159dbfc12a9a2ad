/** Data about the series that each episode page shows. */
export interface PageSeries {
  id: number
  slug: string
  title: string
  /** The number of episodes without the trailer. */
  episodeCount: number
  isOnboardingFlow: boolean
}
