/** UTC minus local time in minutes, such as -60 for Berlin in winter. */
export const getCurrentTimezoneOffset = () => new Date().getTimezoneOffset()
