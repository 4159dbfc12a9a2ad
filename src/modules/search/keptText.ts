/** A phone's search lives as long as the app. */
export const readKeptText = () => ''
export const keepText = (_text: string) => {}
