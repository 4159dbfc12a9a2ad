/** Identifies an entry of the feed. The clip's id isn't enough, because the feed can contain a clip several times. */
export const createForYouFeedKey = (id: number, index: number) => `${id}-${index}`
