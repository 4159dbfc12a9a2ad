const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

/**
 * Formats a time with non-breaking spaces and word joiners, so that it isn't split into two lines in a narrow row.
 * Returns an empty string for an invalid time.
 */
const formatDate = (time: string, format: (date: Date) => string) =>
  Number.isNaN(Date.parse(time))
    ? ''
    : format(new Date(time)).replaceAll(' ', '\u00a0').replace('-', '-\u2060')

const pad = (value: number) => String(value).padStart(2, '0')

const toDay = (date: Date) => `${months[date.getMonth()]} ${pad(date.getDate())}`

/** Example: 2024.3.3 - 9:05 */
export const formatNumericDate = (time: string) =>
  formatDate(time, (date) => {
    const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('.')
    return `${day} - ${date.getHours()}:${pad(date.getMinutes())}`
  })

/** Example: Mar 03. The month is always in English. */
export const formatDay = (time: string) => formatDate(time, toDay)

/** Example: Mar 03 - 09:05 */
export const formatDayAndTime = (time: string) =>
  formatDate(time, (date) => `${toDay(date)} - ${pad(date.getHours())}:${pad(date.getMinutes())}`)
