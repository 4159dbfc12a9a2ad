import { appConfigVariables } from '@/state/configuration'

const { reader, readerDownload } = appConfigVariables.pages

/** Only its pages may speak to the app. */
export const readerOrigin = new URL(reader).origin

interface Place {
  seriesId: string
  episode: number
}

export function toPageAddress({ seriesId, episode }: Place, safeAreaTop: number, isLastEpisode: boolean) {
  const query = new URLSearchParams({ top: String(safeAreaTop), isLastEpisode: String(isLastEpisode) })
  return `${reader}/en/u/qnv-reader/${encodeURIComponent(seriesId)}/${episode}?${query}`
}

/** Where the story goes on in the reading product itself. */
export function toDownloadLink({ seriesId, episode }: Place, userId: string) {
  const query = new URLSearchParams({
    seriesId,
    episodeId: String(episode),
    source: 'qnv-reader',
    'from-qnv': 'true',
    'qnv-user-id': userId,
  })
  return `${readerDownload}/download-morvela?${query}`
}
