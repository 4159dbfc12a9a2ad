// These functions do nothing on phones, which have no browser history.

export const replaceEntryWithHome = () => {}

export const insertHomeEntry = () => {}
