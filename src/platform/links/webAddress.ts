/** Use this to check addresses from links before you open them: a "javascript:" address would run a script. */
export const isWebAddress = (text: unknown): text is string =>
  typeof text === 'string' && /^https?:\/\/[^/]/i.test(text)
