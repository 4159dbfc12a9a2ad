/** The series that a route's parameter names; 0 for whatever is no series. */
export function toSeriesId(text?: string) {
  const id = Number(text)
  return Number.isInteger(id) && id > 0 ? id : 0
}
