/** Identifies an entry of the feed. The same clip can appear at several positions. */
export const createForYouFeedKey = (id: number, index: number) => `${id}-${index}`
