// Pages can't rotate their window.
export async function lockPortrait() {}
export async function lockLandscape() {}
