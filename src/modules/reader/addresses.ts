import { appConfigVariables } from '@/state/configuration'

const { reader, readerDownload } = appConfigVariables.pages

/** Messages from other origins are ignored. */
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

/** Opens the store page of the reading app, which then continues the story. */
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
