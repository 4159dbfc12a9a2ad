import { c } from '../builder'
import { seriesRouter } from './series'

export const v5Router = c.router(
  {
    get series() {
      return seriesRouter
    },
  },
  { pathPrefix: '/v5' },
)
