const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

/** In a narrow row the line breaks before a date, not inside: after a hyphen it would, were it not for the joiner. */
const keepTogether = (date: string) => date.replaceAll(' ', '\u00a0').replace('-', '-\u2060')

const pad = (value: number) => String(value).padStart(2, '0')

/** 2024.3.3 - 9:05 */
export function formatNumericDate(time: string) {
  const date = new Date(time)
  const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('.')
  return keepTogether(`${day} - ${date.getHours()}:${pad(date.getMinutes())}`)
}

/** Mar 03, in every language. */
export function formatDay(time: string) {
  const date = new Date(time)
  return keepTogether(`${months[date.getMonth()]} ${pad(date.getDate())}`)
}

/** Mar 03 - 09:05 */
export function formatDayAndTime(time: string) {
  const date = new Date(time)
  return keepTogether(`${formatDay(time)} - ${pad(date.getHours())}:${pad(date.getMinutes())}`)
}
