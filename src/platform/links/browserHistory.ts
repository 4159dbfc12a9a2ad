// Only browsers have a history of pages.

export const replaceEntryWithHome = () => {}

export const insertHomeEntry = () => {}
