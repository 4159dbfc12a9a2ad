/** Shows until a cover has loaded. */
export const coverPlaceholder = { blurhash: 'LEHLh[WB2yk8pyoJadR*.7kCMdnj', width: 30, height: 20 }
