/** Check addresses from links with this before opening them as a page: "javascript:" would run a script. */
export const isWebAddress = (text: unknown): text is string =>
  typeof text === 'string' && /^https?:\/\/[^/]/i.test(text)
