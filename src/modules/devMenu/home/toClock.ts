/** Formats the time with a 12-hour clock, such as "01:05:09" for 13:05:09. */
export function toClock(at: number) {
  const date = new Date(at)
  return [date.getHours() % 12 || 12, date.getMinutes(), date.getSeconds()]
    .map((part) => String(part).padStart(2, '0'))
    .join(':')
}
