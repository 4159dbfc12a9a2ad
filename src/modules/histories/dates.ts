const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

/**
 * In a narrow row the line breaks before a date, not inside: after a hyphen it would, were it not for the joiner. A time
 * that can't be read leaves its place empty.
 */
const writeDate = (time: string, write: (date: Date) => string) =>
  Number.isNaN(Date.parse(time))
    ? ''
    : write(new Date(time)).replaceAll(' ', '\u00a0').replace('-', '-\u2060')

const pad = (value: number) => String(value).padStart(2, '0')

const writeDay = (date: Date) => `${months[date.getMonth()]} ${pad(date.getDate())}`

/** 2024.3.3 - 9:05 */
export const formatNumericDate = (time: string) =>
  writeDate(time, (date) => {
    const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('.')
    return `${day} - ${date.getHours()}:${pad(date.getMinutes())}`
  })

/** Mar 03, in every language. */
export const formatDay = (time: string) => writeDate(time, writeDay)

/** Mar 03 - 09:05 */
export const formatDayAndTime = (time: string) =>
  writeDate(time, (date) => `${writeDay(date)} - ${pad(date.getHours())}:${pad(date.getMinutes())}`)
