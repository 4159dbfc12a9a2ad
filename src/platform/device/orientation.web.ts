// These functions do nothing, because web pages can't rotate the browser's window.
export async function lockPortrait() {}
export async function lockLandscape() {}
