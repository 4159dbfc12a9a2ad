/** A browser knows no inbox. */
export async function openMailApp() {}
