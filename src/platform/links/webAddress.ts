/** Anything else that stands in a link, such as a script, must not be opened as a page. */
export const isWebAddress = (text: unknown): text is string =>
  typeof text === 'string' && /^https?:\/\/[^/]/i.test(text)
