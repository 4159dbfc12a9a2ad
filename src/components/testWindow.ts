// For tests: the animation library asks the page whether less motion is wanted, and jsdom cannot tell.
window.matchMedia ??= (media) => Object.assign(new EventTarget(), { media, matches: false }) as MediaQueryList
