interface Priced {
  id: number
  /** In coins. */
  cost: number
}

/** Whether a viewer may watch an episode: it costs nothing, or its id is among those unlocked. */
export const isOpen = (episode: Priced, unlockedIds: ReadonlySet<number>) =>
  episode.cost === 0 || unlockedIds.has(episode.id)

/** The episodes that a viewer gets of a list in playing order: all up to the first locked one, and that one too. */
export function untilLocked<Episode extends Priced>(
  episodes: readonly Episode[],
  unlockedIds: ReadonlySet<number>,
) {
  const locked = episodes.findIndex((episode) => !isOpen(episode, unlockedIds))
  return locked < 0 ? [...episodes] : episodes.slice(0, locked + 1)
}
