/** Names a place in the feed: a clip that comes again gets another key. */
export const createForYouFeedKey = (id: number, index: number) => `${id}-${index}`
