/** A page has arrived when no more than this part of it is missing. */
const MISSING_PART = 0.01

/** Tells from the scrolled distance, counted in pages, which page is near and which has arrived. */
export function createPagerProgress(initialPage: number) {
  let nearest = initialPage
  let arrived = initialPage

  return {
    move(
      distance: number,
      { onApproach, onArrive }: { onApproach: (page: number) => void; onArrive: (page: number) => void },
    ) {
      const page = Math.round(distance)
      // The new page starts before its neighbours are arranged anew.
      if (page !== arrived && Math.abs(distance - page) <= MISSING_PART) {
        arrived = page
        onArrive(page)
      }
      if (page !== nearest) {
        nearest = page
        onApproach(page)
      }
    },
  }
}
