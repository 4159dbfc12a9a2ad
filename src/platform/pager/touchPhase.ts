export type TouchPhase =
  | 'none'
  | 'touched'
  /** The window was resized during the touch, for example by rotating the phone. Scrolling can't turn the page now. */
  | 'resized'

/** 'lock' stops pages that are still sliding. After a resize, they would slide to a position of the old layout. */
type PagerCommand = 'lock' | 'unlock' | 'show page'

/** Returns the phase after an event, and what the pager must do so that the same page stays in view. */
export function changeTouch(
  phase: TouchPhase,
  event: 'touch' | 'release' | 'resize',
  isMoving: boolean,
): [phase: TouchPhase, ...commands: PagerCommand[]] {
  switch (event) {
    case 'touch':
      return [phase === 'resized' ? 'resized' : 'touched', 'unlock']
    case 'release':
      // The browser may let the pages slide now, even if the finger hardly moved.
      return phase === 'resized' ? ['none', 'lock', 'show page'] : ['none']
    case 'resize':
      if (phase !== 'none') return ['resized', 'show page']
      return isMoving ? ['none', 'lock', 'show page'] : ['none', 'show page']
  }
}
