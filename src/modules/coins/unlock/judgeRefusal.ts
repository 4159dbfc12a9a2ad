import { isTemporaryFailure } from '@/client/retry'
import type { requestUnlockRemoteEpisode } from './requestUnlockRemoteEpisode'
import type { UnlockResult } from './unlockRemoteEpisode'

export type UnlockResponse = Awaited<ReturnType<typeof requestUnlockRemoteEpisode>>
type Refusal = Exclude<UnlockResponse, { status: 200 }>

export type RefusalCommand =
  | 'track rejection'
  | 'track unexpected response'
  | 'reset playlist'
  | 'refresh viewer'
  | 'turn auto-unlock off'
  | 'mark clock as wrong'
  | 'refetch balance and countdown'

/** Returns the outcome of an unlock that the service has refused, followed by the commands to execute. */
export function judgeRefusal(
  { status, body }: Refusal,
  { autoUnlocked, isCountdownUnlocked }: { autoUnlocked: boolean; isCountdownUnlocked: boolean },
): [outcome: UnlockResult, ...commands: RefusalCommand[]] {
  switch (status) {
    case 402:
      // The app has offered an episode that the viewer can't unlock, so its cached data is outdated.
      return [{ result: 'failed' }, 'track rejection', 'refresh viewer']
    case 403:
      if (autoUnlocked && body.isAutoUnlockOff === true)
        return [{ result: 'insufficient-funds', isAutoUnlockOff: true }, 'turn auto-unlock off']
      if (autoUnlocked && !isCountdownUnlocked)
        return [{ result: 'insufficient-funds' }, 'refetch balance and countdown']
      if (body.invalidDeviceTime) return [{ result: 'invalid-device-time' }, 'mark clock as wrong']
      return [{ result: 'rejected' }, 'track rejection', 'refetch balance and countdown']
    case 412:
      return [{ result: 'failed', updatedCost: body.updatedCost }, 'reset playlist']
    default:
      return [
        { result: 'failed', isTemporary: isTemporaryFailure({ status }) },
        'track unexpected response',
        'reset playlist',
      ]
  }
}
