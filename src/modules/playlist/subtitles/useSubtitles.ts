import { useEffect, useState } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { downloadTextFile, type TextFile } from '@/platform/network/textFile'
import { SubtitlesParser } from './SubtitlesParser'

export interface SubtitlesSource {
  subtitlesUrl: string | null
  episodeId: number
  episodeNumber: number
  positionUpdateRateMs: number
}

/** Creates a file name that ends like the URL. Removes unsafe characters, because the URL comes from the service. */
export function toFileName({
  subtitlesUrl,
  episodeId,
  episodeNumber,
}: Omit<SubtitlesSource, 'positionUpdateRateMs'>) {
  const lastSegment = subtitlesUrl?.split('/').at(-1) ?? ''
  const safeSegment = lastSegment.replace(/[^A-Za-z0-9._-]/g, '').slice(-60)
  return `episode-id-${episodeId}-number-${episodeNumber}-${Date.now()}-${safeSegment}`
}

/** Downloads the subtitles of an episode. Returns undefined until they have loaded, or if they can't be loaded. */
export function useSubtitles({
  subtitlesUrl,
  episodeId,
  episodeNumber,
  positionUpdateRateMs,
}: SubtitlesSource) {
  const [parser, setParser] = useState<SubtitlesParser>()

  useEffect(() => {
    if (!subtitlesUrl) return
    let isCurrent = true
    let file: TextFile | null = null
    const report = (name: string, error: unknown, extra?: object) =>
      sendErrorToSentry({
        name,
        error,
        context: { extra: { episodeId, episodeNumber, subtitlesUrl, ...extra } },
      })

    function deleteFile() {
      try {
        // The system may have deleted the file already, because it is in the cache folder.
        if (file?.exists) file.delete()
      } catch (error) {
        report('SubtitlesDeleteError', error, { localFileUri: file?.uri })
      }
      file = null
    }

    async function load(url: string) {
      file = await downloadTextFile(url, toFileName({ subtitlesUrl, episodeId, episodeNumber }), () =>
        trackInfo('video_player-subtitles_downloaded', { episodeId, episodeNumber }),
      )
      if (!isCurrent) return deleteFile()
      if (!file) return report('SubtitlesDownloadError', 'Failed to download subtitles')
      if (!file.exists) {
        return report('SubtitlesFileError', 'Failed to find local downloaded subtitles file', {
          file: file.uri,
        })
      }
      const srtText = await file.text()
      if (isCurrent) setParser(new SubtitlesParser({ srtText, roundMsMultiple: positionUpdateRateMs }))
    }
    load(subtitlesUrl).catch((error) => {
      if (isCurrent) report('SubtitlesCaughtError', error)
    })

    return () => {
      isCurrent = false
      setParser(undefined)
      deleteFile()
    }
  }, [subtitlesUrl, episodeId, episodeNumber, positionUpdateRateMs])

  return parser
}
