/** Such as "01:05:09": the hours of a clock with hands. */
export function toClock(at: number) {
  const date = new Date(at)
  return [date.getHours() % 12 || 12, date.getMinutes(), date.getSeconds()]
    .map((part) => String(part).padStart(2, '0'))
    .join(':')
}
