import { c } from '../builder'
import { discoveryRouter } from './discovery'
import { seriesRouter } from './series'

export const v4Router = c.router(
  {
    get series() {
      return seriesRouter
    },
    get discovery() {
      return discoveryRouter
    },
  },
  { pathPrefix: '/v4' },
)
