/** Phones have no history of pages. */
export const useBrowserHistory = (_isAppLoaded: boolean) => {}
