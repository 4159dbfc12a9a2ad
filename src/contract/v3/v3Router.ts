import { c } from '../builder'
import { discoveryRouter } from '../v1/discovery'
import { seriesRouter } from './series'
import { userRouter } from './user'

export const v3Router = c.router(
  {
    get series() {
      return seriesRouter
    },
    get user() {
      return userRouter
    },
    get discovery() {
      return discoveryRouter
    },
  },
  { pathPrefix: '/v3' },
)
