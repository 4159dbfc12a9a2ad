import { waitOrReconnect } from '@/platform/network/wait'

const FIRST_PAUSE_MS = 1000
const LONGEST_PAUSE_MS = 10_000

/** Tries until somebody answers, at once when the line returns. */
export async function untilReachable<Outcome>(
  attempt: () => Promise<Outcome | 'unreachable'>,
  isOvertaken: () => boolean,
) {
  for (let pauseMs = FIRST_PAUSE_MS; ; pauseMs = Math.min(2 * pauseMs, LONGEST_PAUSE_MS)) {
    const outcome = await attempt()
    if (isOvertaken()) return 'overtaken'
    if (outcome !== 'unreachable') return outcome
    await waitOrReconnect(pauseMs)
    if (isOvertaken()) return 'overtaken'
  }
}
