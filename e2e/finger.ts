import type { Page } from '@playwright/test'

interface Point {
  x: number
  y: number
}

const STEPS = 8
const STEP_MS = 8

/** A browser adds the pace of a second swipe to a first one that still runs, and goes two pages on. */
const untilAtRest = (page: Page) =>
  page.evaluate(async () => {
    const read = () => [...document.querySelectorAll('div')].map(({ scrollTop }) => scrollTop).join()
    for (let last = ''; last !== read(); ) {
      last = read()
      await new Promise((resolve) => setTimeout(resolve, 100))
    }
  })

/** A real finger: the browser scrolls, taps and gives up as it does for one. */
export async function createFinger(page: Page) {
  const session = await page.context().newCDPSession(page)
  /** In ms. A swipe is as quick as it says, however busy the machine: by its pace the browser turns the page. */
  let time: number | undefined
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: time && time / 1000 })
  let at: Point = { x: 0, y: 0 }

  async function down(point: Point) {
    at = point
    await touch('touchStart', at)
  }
  async function moveTo({ x, y }: Point) {
    const from = at
    for (let step = 1; step <= STEPS; step++) {
      at = { x: from.x + ((x - from.x) * step) / STEPS, y: from.y + ((y - from.y) * step) / STEPS }
      if (time) time += STEP_MS
      await touch('touchMove', at)
      await new Promise((resolve) => setTimeout(resolve, STEP_MS))
    }
  }
  const up = () => touch('touchEnd')

  async function drag(from: Point, to: Point) {
    time = Date.now()
    await down(from)
    await moveTo(to)
    await up()
    time = undefined
  }
  return {
    down,
    moveTo,
    up,
    drag,
    /** Two fingers, lifted one after the other. */
    async tapWithTwo(one: Point, other: Point) {
      await touch('touchStart', one)
      await touch('touchStart', one, other)
      await touch('touchEnd', one)
      await touch('touchEnd')
    },
    async swipe(from: number, to: number) {
      await untilAtRest(page)
      await drag({ x: 195, y: from }, { x: 195, y: to })
    },
    async tap(point: Point) {
      await down(point)
      await up()
    },
  }
}
