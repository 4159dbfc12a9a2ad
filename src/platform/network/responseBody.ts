const lose = (cause: unknown): never => {
  throw new Error('The network connection was lost', { cause })
}

/** An iPhone that loses the line in the middle of an answer says so in its owner's language. */
export const readResponseText = (answer: Response) => answer.text().catch(lose)

/** An Android takes for whole what was cut off. */
export function parseResponseText(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch (cause) {
    return lose(cause)
  }
}
