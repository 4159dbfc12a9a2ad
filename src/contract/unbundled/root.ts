/*
 * Joins the routers of all API versions, the content tools and the webhooks into one tree. The v1
 * and v5 routers are rebuilt from their own routes plus extra ones, so their options must be
 * passed on again. An added key would replace a route group of the same name, because it is spread
 * last.
 */
import { appRouter } from '../appRouter'
import { c } from '../builder'
import { v1Router } from '../v1/v1Router'
import { v2Router } from '../v2/v2Router'
import { v3Router } from '../v3/v3Router'
import { v4Router } from '../v4/v4Router'
import { v5Router } from '../v5/v5Router'
import { isquelRouter } from './isquel/isquelRouter'
import { adminRouter } from './server/admin'
import { qrRouter } from './server/qr'
import { seriesMetricsRouter } from './server/seriesMetrics'
import { getUnleashClientRouter } from './server/unleashClient'
import { webhooksRouter } from './server/webhooks'

export * from './isquel/contentSchemas'

/** All routes of the main service, including those for content tools and operators. */
export const rootRouter = c.router(
  {
    isq: isquelRouter,
    v1: c.router(
      {
        ...v1Router.routes,
        admin: adminRouter,
        seriesMetrics: seriesMetricsRouter,
        unleashClient: getUnleashClientRouter(c),
      },
      v1Router.options,
    ),
    v2: v2Router,
    v3: v3Router,
    v4: v4Router,
    v5: c.router({ ...v5Router.routes, qr: qrRouter }, v5Router.options),
    webhooks: webhooksRouter,
  },
  appRouter.options,
)

/**
 * A second name for the same object, not a copy.
 */
export const qnvRootRouter = rootRouter
