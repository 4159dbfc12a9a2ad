import { appConfigVariables } from '@/state/configuration'

const { reader, readerDownload } = appConfigVariables.pages

/** The origin of the reader's web page. The app ignores messages from other origins. */
export const readerOrigin = new URL(reader).origin

interface StoryPosition {
  seriesId: string
  episode: number
}

export function toPageAddress(
  { seriesId, episode }: StoryPosition,
  safeAreaTop: number,
  isLastEpisode: boolean,
) {
  const query = new URLSearchParams({ top: String(safeAreaTop), isLastEpisode: String(isLastEpisode) })
  return `${reader}/en/u/qnv-reader/${encodeURIComponent(seriesId)}/${episode}?${query}`
}

/**
 * Returns a link that opens the reading app's page in the app store. Once installed, the reading app continues the
 * story.
 */
export function toDownloadLink({ seriesId, episode }: StoryPosition, userId: string) {
  const query = new URLSearchParams({
    seriesId,
    episodeId: String(episode),
    source: 'qnv-reader',
    'from-qnv': 'true',
    'qnv-user-id': userId,
  })
  return `${readerDownload}/download-morvela?${query}`
}
