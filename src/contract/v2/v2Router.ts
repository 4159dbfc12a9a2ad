import { c } from '../builder'
import { discoveryRouter } from '../v1/discovery'
import { iterableWrapperRouter } from './iterableWrapper'
import { profileRouter } from './profile'
import { rewardRouter } from './reward'
import { searchRouter } from './search'
import { seriesRouter } from './series'
import { userRouter } from './user'

export const v2Router = c.router(
  {
    get series() {
      return seriesRouter
    },
    get profile() {
      return profileRouter
    },
    get user() {
      return userRouter
    },
    get reward() {
      return rewardRouter
    },
    get discovery() {
      return discoveryRouter
    },
    get search() {
      return searchRouter
    },
    get iterableWrapper() {
      return iterableWrapperRouter
    },
  },
  { pathPrefix: '/v2' },
)
