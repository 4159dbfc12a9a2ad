/** Web pages can start a new e-mail, but not open the viewer's inbox. */
export const canOpenMailApp = false

export async function openMailApp() {}
