/** In minutes, UTC minus local time: -60 in Berlin's winter. */
export const getCurrentTimezoneOffset = () => new Date().getTimezoneOffset()
