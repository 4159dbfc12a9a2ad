import { Fault, type Viewer } from './viewer'

/** Checks that coins are only spent after a tap, or on the next episodes while automatic unlocking is on. */
export function checkPurchases(viewer: Viewer) {
  const { purchases, purchaseTaps } = viewer
  for (const { url, headers, status, body = {}, at } of viewer.phone.exchanges.slice(
    viewer.checkedExchanges,
  )) {
    const [, seriesId, episodeId] = /series\/(\d+)\/episode\/(\d+)\/unlock/.exec(url) ?? []
    if (!seriesId || status !== 200) continue
    // Purchases belong to a user id, which changes when the viewer signs in or out.
    const series = `${headers['user-id']} ${seriesId}`
    const episode = `${series}/${episodeId}`
    const isNew = !purchases.has(episode)
    const { autoUnlocked, autoUnlockNextEpisode, cost, isCountdownUnlocked } = body
    viewer.log(`      unlocked episode ${body.episodeNumber} of series ${seriesId} for ${cost} coins`)

    if (autoUnlocked && !purchases.get(series))
      throw new Fault(`episode ${episodeId} costs coins although automatic unlocking is off`)
    if (!autoUnlocked && !isCountdownUnlocked && isNew) {
      // The latest tap has unlocked the episode. Earlier ones had no effect, because the viewer had too few coins.
      const index = purchaseTaps.findLastIndex((tap) => tap.at <= at)
      const [tap] = purchaseTaps.splice(0, index + 1).slice(-1)
      if (!tap) throw new Fault(`episode ${episodeId} costs coins without a tap`)
      if (tap.isAutomatic !== undefined && tap.isAutomatic !== autoUnlockNextEpisode)
        throw new Fault('automatic unlocking differs from what the viewer has chosen')
    }
    if (isNew && !isCountdownUnlocked && viewer.coins !== undefined) viewer.coins -= Number(cost)
    purchases.set(episode, true)
    purchases.set(series, autoUnlockNextEpisode === true)
  }
}

/** Checks the balance with a new request, because the app's last request may be older than the last purchase. */
export async function checkBalance({ phone, coins }: Viewer) {
  const wallet = phone.exchanges.findLast(({ url }) => url.endsWith('/v2/profile/wallet'))
  if (!wallet || coins === undefined) return
  const response = await fetch(wallet.url, { headers: wallet.headers })
  if (!response.ok) return
  const { coinsBalance = 0 } = (await response.json()) as { coinsBalance?: number }
  if (coinsBalance !== coins) throw new Fault(`the balance is ${coinsBalance} coins instead of ${coins}`)
}
