import { c } from '../builder'
import { devMenuRouter } from './devMenu'
import { discoveryRouter } from './discovery'
import { featureFlagsRouter } from './featureFlags'
import { forYouRouter } from './forYou'
import { iterableWrapperRouter } from './iterableWrapper'
import { profileRouter } from './profile'
import { purchaseRouter } from './purchase'
import { recommendationsRouter } from './recommendations'
import { rewardRouter } from './reward'
import { searchRouter } from './search'
import { seriesRouter } from './series'
import { getUnleashAdminRouter } from './unleashAdmin'
import { userRouter } from './user'

const unleashRouter = c.router(
  {
    get admin() {
      return getUnleashAdminRouter(c)
    },
  },
  { pathPrefix: '/unleash' },
)

/** The routers are getters, so that the app loads each of them when it is first used. */
export const v1Router = c.router(
  {
    get devMenu() {
      return devMenuRouter
    },
    get discovery() {
      return discoveryRouter
    },
    get user() {
      return userRouter
    },
    get profile() {
      return profileRouter
    },
    get purchase() {
      return purchaseRouter
    },
    get series() {
      return seriesRouter
    },
    get reward() {
      return rewardRouter
    },
    unleash: unleashRouter,
    get recommendations() {
      return recommendationsRouter
    },
    get search() {
      return searchRouter
    },
    get iterableWrapper() {
      return iterableWrapperRouter
    },
    get forYou() {
      return forYouRouter
    },
    get featureFlags() {
      return featureFlagsRouter
    },
  },
  { pathPrefix: '/v1' },
)
