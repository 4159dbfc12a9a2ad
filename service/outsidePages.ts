import type { FastifyInstance } from 'fastify'
import { seedRewards } from './seed/rewards'

/** The pages outside the app that rewards lead to, by path: whoever runs the service says where they are. */
export function serveOutsidePages(server: FastifyInstance, addresses: Record<string, string> = {}) {
  for (const { link } of seedRewards.filter((reward) => reward.link !== '/')) {
    const address = addresses[link]
    server.get(link, (_request, reply) =>
      address
        ? reply.redirect(address)
        : reply.send(`An outside page opens here once OUTSIDE_PAGES gives an address for "${link}".`),
    )
  }
}
