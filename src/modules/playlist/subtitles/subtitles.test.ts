import { renderHook, waitFor } from '@testing-library/react'
import { downloadTextFile } from '@/platform/network/textFile'
import { SubtitlesParser } from './SubtitlesParser'
import { toFileName, useSubtitles } from './useSubtitles'

jest.mock('@/analytics/trackInfo')
jest.mock('@/platform/network/textFile')

const srtText = `\uFEFF1\r
00:00:01,000 --> 00:00:02,600\r
<i>Don't</i> open that door.\r
\r
2
00:00:03.000 --> 00:01:04.000 X1:10
{\\an8}Two lines,
one cue.

3
00:00:03,500 --> 00:00:04,000
Later.`

test.each([
  [999, ''],
  [1000, "Don't open that door."],
  [2400, "Don't open that door."],
  [2500, ''],
  [2999, ''],
  [3000, 'Two lines,\none cue.'],
  [3600, 'Later.'],
  [4000, 'Two lines,\none cue.'],
  [64_000, ''],
])('shows at %i ms: "%s"', (positionMs, text) => {
  const parser = new SubtitlesParser({ srtText, roundMsMultiple: 250 })
  expect(parser.findTextFromPosition({ positionMs })).toBe(text)
})

test.each([
  ['https://cdn.example/a/ep-1_en.srt', 'ep-1_en.srt'],
  ['https://cdn.example/%2e%2e%2fprofile?x=../../etc', 'etc'],
  ['https://cdn.example/a b;rm -rf~$(x).srt', 'abrm-rfx.srt'],
  [`https://cdn.example/${'x'.repeat(500)}.srt`, `${'x'.repeat(56)}.srt`],
])('removes unsafe characters of %s from the file name', (subtitlesUrl, ending) => {
  const name = toFileName({ subtitlesUrl, episodeId: 5, episodeNumber: 2 })
  expect(name.replace(/^episode-id-5-number-2-\d+-/, '')).toBe(ending)
})

test('deletes a file whose download finishes after its page has been removed', async () => {
  const file = { uri: 'file', exists: true, text: jest.fn(async () => srtText), delete: jest.fn() }
  let finishDownload = (_: typeof file) => {}
  jest.mocked(downloadTextFile).mockReturnValue(
    new Promise((resolve) => {
      finishDownload = resolve
    }),
  )
  const source = { subtitlesUrl: '/1.srt', episodeId: 1, episodeNumber: 1, positionUpdateRateMs: 250 }
  const { unmount } = renderHook(() => useSubtitles(source))
  unmount()
  finishDownload(file)
  await waitFor(() => expect(file.delete).toHaveBeenCalledTimes(1))
  expect(file.text).not.toHaveBeenCalled()
})
