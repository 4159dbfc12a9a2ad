/** What every page of a series shares. */
export interface PlayedSeries {
  id: number
  slug: string
  title: string
  /** Without the trailer. */
  episodeCount: number
  isOnboardingFlow: boolean
}
