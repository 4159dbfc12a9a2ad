import { c } from './builder'
import { v1Router } from './v1/v1Router'
import { v2Router } from './v2/v2Router'
import { v3Router } from './v3/v3Router'
import { v4Router } from './v4/v4Router'
import { v5Router } from './v5/v5Router'

/**
 * Routes of the main service that the app uses. `unbundled/root` also contains the routes for other clients. Each
 * router is a getter, so that its module is loaded when it is first used, not when the app starts.
 */
export const appRouter = c.router(
  {
    get v1() {
      return v1Router
    },
    get v2() {
      return v2Router
    },
    get v3() {
      return v3Router
    },
    get v4() {
      return v4Router
    },
    get v5() {
      return v5Router
    },
  },
  { pathPrefix: '/api/qnv', strictStatusCodes: true },
)
