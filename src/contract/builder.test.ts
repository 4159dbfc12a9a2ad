import { z } from 'zod'
import { c, listRoutes } from './builder'
import { string } from './readers'

test('prepends the prefixes of all routers to the path of a route', () => {
  const open = { method: 'GET', path: '/open', responses: { 200: c.type<string>(string) } } as const
  const root = c.router(
    {
      v1: c.router(
        { door: { open } },
        { pathPrefix: '/v1/:id', baseHeaders: () => z.object({ key: z.string() }) },
      ),
    },
    { pathPrefix: '/api' },
  )

  const [mounted, ...others] = listRoutes(root)

  expect(mounted).toMatchObject({ name: 'v1.door.open', path: '/api/v1/:id/open', route: open })
  expect(mounted?.baseHeaders).toHaveLength(1)
  expect(others).toEqual([])
})
