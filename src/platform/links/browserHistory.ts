// Phones have no browser history.

export const replaceEntryWithHome = () => {}

export const insertHomeEntry = (_home: string) => {}

export const returnToHomeEntry = (openHome: () => void) => openHome()
