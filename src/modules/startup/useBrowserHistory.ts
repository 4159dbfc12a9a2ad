/** Has no effect on phones, because only browsers have a history of pages. */
export const useBrowserHistory = (_isAppLoaded: boolean) => {}
