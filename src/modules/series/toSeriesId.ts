/** Parses a route parameter. Returns 0 if it isn't a valid id. */
export function toSeriesId(text?: string) {
  const id = Number(text)
  return Number.isInteger(id) && id > 0 ? id : 0
}
