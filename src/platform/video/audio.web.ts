export async function prepareAudio() {}
