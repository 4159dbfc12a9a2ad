// Phones have no browser history.

export const replaceEntryWithHome = () => {}

export const insertHomeEntry = () => {}

export const openInHomeEntry = (openHome: () => void) => openHome()
