import type { Page } from '@playwright/test'

interface Point {
  x: number
  y: number
}

const STEPS = 8
/** Time between two touch events. On a busy machine, Chromium would scroll past the next page after a faster swipe. */
const STEP_MS = 25

/** Waits until the page has stopped scrolling. A swipe before that would make Chromium scroll past the next page. */
const waitForScrollEnd = (page: Page) =>
  page.evaluate(async () => {
    const read = () => [...document.querySelectorAll('div')].map(({ scrollTop }) => scrollTop).join()
    for (let last = ''; last !== read(); ) {
      last = read()
      await new Promise((resolve) => setTimeout(resolve, 100))
    }
  })

/** Simulates a finger with real touch events, so that the browser scrolls, taps and cancels gestures as on a phone. */
export async function createFinger(page: Page) {
  const session = await page.context().newCDPSession(page)
  /** Simulated time of a swipe. Chromium calculates the speed from it, even if a busy machine sends the events late. */
  let timestampMs: number | undefined
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints,
      timestamp: timestampMs && timestampMs / 1000,
    })
  let position: Point = { x: 0, y: 0 }

  async function down(point: Point) {
    position = point
    await touch('touchStart', position)
  }
  async function moveTo({ x, y }: Point) {
    const from = position
    for (let step = 1; step <= STEPS; step++) {
      position = { x: from.x + ((x - from.x) * step) / STEPS, y: from.y + ((y - from.y) * step) / STEPS }
      if (timestampMs) timestampMs += STEP_MS
      await touch('touchMove', position)
      await new Promise((resolve) => setTimeout(resolve, STEP_MS))
    }
  }
  const up = () => touch('touchEnd')

  async function drag(from: Point, to: Point) {
    timestampMs = Date.now()
    await down(from)
    await moveTo(to)
    await up()
    timestampMs = undefined
  }
  return {
    down,
    moveTo,
    up,
    drag,
    /** Taps with two fingers, which are lifted one after the other. */
    async tapWithTwo(one: Point, other: Point) {
      await touch('touchStart', one)
      await touch('touchStart', one, other)
      await touch('touchEnd', one)
      await touch('touchEnd')
    },
    async swipe(from: number, to: number) {
      await waitForScrollEnd(page)
      await drag({ x: 195, y: from }, { x: 195, y: to })
    },
    async tap(point: Point) {
      await down(point)
      await up()
    },
  }
}
