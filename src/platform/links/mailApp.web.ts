/** Browsers can start a new message, but not open an inbox. */
export const canOpenMailApp = false

export async function openMailApp() {}
