import { flagNames, isABTest } from '@/contract/flagDefinitions'
import type { Handlers } from '../contractServer'
import { isFlag, listVariants } from '../otherServices/flagVariants'
import { migrateToBranch } from '../series/migrateToBranch'

export const devMenu = {
  'v1.devMenu.unlock': async ({ body }, { isDeveloperCode }) =>
    (await isDeveloperCode(body.password))
      ? { status: 200, body: 'Granted' }
      : { status: 403, body: 'Forbidden' },
  'v1.unleash.admin.getFlags': ({ query }, { flags }) => ({
    status: 200,
    body: flagNames
      .filter((name) => isABTest(name) || query.includeReleaseFalgs)
      .map((name) => ({
        name,
        description: isABTest(name) ? 'A/B test' : 'Feature',
        isEnabled: flags.isOn(name),
      })),
  }),
  'v1.unleash.admin.getVariant': ({ params: { flagName } }, { flags }) => ({
    status: 200,
    body: isFlag(flagName)
      ? [...listVariants(flags, flagName)].map(([name, payload]) => ({
          name,
          payload: payload === undefined ? undefined : { type: 'json', value: JSON.stringify(payload) },
        }))
      : [],
  }),
  'v5.series.migrateToBranch': async ({ params, body, viewer, language, appVersion }, service) => {
    const { database: db, catalogue, now } = service
    const series = catalogue.byId.get(params.seriesId)
    const viewing = { db, now: now(), userId: viewer.id, language, appVersion }
    const isDone = series && (await migrateToBranch({ ...viewing, series, branchId: body.branchId }))
    return isDone ? { status: 200, body: 'ok' } : { status: 404, body: 'Series not found' }
  },
} satisfies Handlers
