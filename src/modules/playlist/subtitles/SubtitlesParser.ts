interface Cue {
  startMs: number
  endMs: number
  text: string
}

const time = String.raw`(\d+):(\d+):(\d+)[,.](\d+)`
const timing = new RegExp(String.raw`^\s*${time}\s*-->\s*${time}`)
const markup = /<[^>]*>|{\\[^}]*}/g

function toMs(parts: string[]) {
  const [hours = 0, minutes = 0, seconds = 0, ms = 0] = parts.map(Number)
  return ((hours * 60 + minutes) * 60 + seconds) * 1000 + ms
}

/** Parses SubRip files. Rounds the times to multiples of the interval at which the player reports its position. */
export class SubtitlesParser {
  private readonly cues: Cue[] = []

  constructor({ srtText, roundMsMultiple }: { srtText: string; roundMsMultiple: number }) {
    const round = (ms: number) => Math.round(ms / roundMsMultiple) * roundMsMultiple
    let cue: Cue | undefined
    for (const line of srtText.split(/\r\n|\r|\n/)) {
      const [, ...parts] = timing.exec(line) ?? []
      if (parts.length > 0) {
        cue = { startMs: round(toMs(parts.slice(0, 4))), endMs: round(toMs(parts.slice(4))), text: '' }
        this.cues.push(cue)
      } else if (line.trim() === '') {
        // An empty line ends the cue. The line after it is the number of the next cue, not text.
        cue = undefined
      } else if (cue) {
        cue.text = `${cue.text}\n${line.replace(markup, '')}`.trim()
      }
    }
  }

  /** Returns the subtitle at a position. If several overlap, returns the later one. */
  findTextFromPosition({ positionMs }: { positionMs: number }) {
    return this.cues.findLast(({ startMs, endMs }) => startMs <= positionMs && positionMs < endMs)?.text ?? ''
  }
}
