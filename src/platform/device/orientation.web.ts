// A page follows its window.
export async function lockPortrait() {}
export async function lockLandscape() {}
