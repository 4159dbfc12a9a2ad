import { listAutoUnlockSettings, saveAutoUnlock } from '../coins/autoUnlock'
import { findWaitTimer, startCountdown } from '../coins/countdown'
import { listBonusGrants, listPurchases, listUnlockedEpisodes } from '../coins/histories'
import { claimReward, clearClaims, listRewards } from '../coins/rewards'
import { unlockEpisode } from '../coins/unlock'
import { readWallet } from '../coins/wallet'
import type { Call, Handlers } from '../contractServer'
import type { Flags } from '../otherServices/flags'
import type { Service } from '../service'

const unknownSeries = { status: 404, body: 'Series not found' } as const

type ClaimCall = Call<'v1.reward.claimReward'> | Call<'v2.reward.claimReward'>

async function claim({ body, viewer, language }: ClaimCall, { database: db, now }: Service) {
  const result = await claimReward({ db, now: now(), userId: viewer.id, language, name: body.name })
  return result
    ? { status: 200 as const, body: result }
    : { status: 404 as const, body: 'Reward not found' as const }
}

interface WaitTimerCall {
  body: { overrideTestWaitTimerMetadataVariant?: string | null }
  isDeveloper: boolean
}

/** Only developers can choose their own wait timer. */
const findTimer = ({ body, isDeveloper }: WaitTimerCall, flags: Flags) =>
  findWaitTimer(flags, isDeveloper ? body.overrideTestWaitTimerMetadataVariant : null)

export const coins = {
  'v2.profile.wallet': async ({ viewer }, { database: db, now }) => ({
    status: 200,
    body: await readWallet({ db, now: now(), userId: viewer.id }),
  }),
  'v5.series.episode.unlock': async (call, service) => {
    const { params, body, viewer, language, appVersion } = call
    const { database: db, catalogue, flags, now } = service
    const series = catalogue.byId.get(params.seriesId)
    if (!series) return unknownSeries
    const timer = findTimer(call, flags)
    const viewing = { db, now: now(), userId: viewer.id, language, appVersion, series }
    return unlockEpisode({ ...viewing, episodeId: params.episodeId, body, timer })
  },
  'v5.series.progress.startCountdown': async (call, service) => {
    const { params, body, viewer, language, appVersion, isDeveloper } = call
    const { database: db, catalogue, flags, now } = service
    const series = catalogue.byId.get(params.seriesId)
    const countdown =
      series &&
      (await startCountdown({
        db,
        now: now(),
        userId: viewer.id,
        language,
        appVersion,
        series,
        body,
        timer: findTimer(call, flags),
        isDeveloper,
      }))
    if (!countdown) return unknownSeries
    return {
      status: countdown.isNew ? 201 : 409,
      body: { countdownExpiresAtISO: countdown.expiresAt.toISOString() },
    }
  },
  'v1.purchase.purchaseHistory': async ({ viewer }, { database }) => ({
    status: 200,
    body: { purchaseHistory: await listPurchases(database, viewer.id) },
  }),
  'v1.purchase.bonusHistory': async ({ viewer }, { database }) => ({
    status: 200,
    body: { bonusHistory: await listBonusGrants(database, viewer.id) },
  }),
  'v1.user.episodesUnlocked': async ({ viewer, language }, { database, catalogue }) => ({
    status: 200,
    body: {
      episodesUnlocked: await listUnlockedEpisodes(database, { userId: viewer.id, language, catalogue }),
    },
  }),
  'v1.series.autoUnlockSettings': async ({ viewer, language }, { database, catalogue }) => ({
    status: 200,
    body: {
      seriesAutoUnlockSettings: await listAutoUnlockSettings(database, {
        userId: viewer.id,
        language,
        catalogue,
      }),
    },
  }),
  'v1.series.updateAutoUnlock': async ({ viewer, body }, { database }) => {
    const choice = { userId: viewer.id, seriesId: body.seriesId, isAutoUnlock: body.autoUnlock }
    return (await saveAutoUnlock(database, choice)) ? { status: 201, body: 'Saved' } : unknownSeries
  },
  'v1.reward.getRewards': async ({ viewer, language }, { database: db, url }) => ({
    status: 200,
    body: await listRewards({ db, userId: viewer.id, language, url }),
  }),
  'v1.reward.claimReward': claim,
  'v2.reward.claimReward': claim,
  'v1.reward.clearRewards': async ({ viewer, isDeveloper }, { database }) => {
    if (!isDeveloper) return { status: 403, body: 'Forbidden' }
    await clearClaims(database, viewer.id)
    return { status: 200, body: 'OK' }
  },
} satisfies Handlers
