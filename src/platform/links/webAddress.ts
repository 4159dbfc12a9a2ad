/** Check an address from a link with this before opening it as a page. A "javascript:" address would run a script. */
export const isWebAddress = (text: unknown): text is string =>
  typeof text === 'string' && /^https?:\/\/[^/]/i.test(text)
