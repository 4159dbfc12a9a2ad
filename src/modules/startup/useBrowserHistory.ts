/** Only browsers have a history of pages. */
export const useBrowserHistory = (_isAppLoaded: boolean) => {}
