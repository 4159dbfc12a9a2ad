import type { FastifyInstance, FastifyReply } from 'fastify'
import { sendPage } from './pages/page'
import { seedRewards } from './seed/rewards'

/** Where the app looks for pages of other products until a setting gives their address. */
const unset = [
  { path: '/terms', title: 'Terms of Service', setting: 'MORVELATV_SITE' },
  { path: '/privacy-policy', title: 'Privacy Policy', setting: 'MORVELATV_SITE' },
  { path: '/hc/en-us', title: 'Support', setting: 'MORVELATV_SUPPORT' },
  { path: '/help-center', title: 'Help centre', setting: 'HELP_CENTRE_PAGE' },
  { path: '/puzzle', title: 'Daily puzzle', setting: 'DAILY_PUZZLE_PAGE' },
  {
    path: '/reader/download-morvela',
    title: 'The story goes on in the reading app',
    setting: 'READER_LINKS',
  },
]

/** Speaks to the app as the reading product's own pages do, on phones and in a browser. */
const tell = (action: string) => {
  const message = `'{&quot;action&quot;:&quot;${action}&quot;}'`
  return `(window.ReactNativeWebView ?? parent).postMessage(${message}, '*')`
}

/**
 * The pages outside the app that rewards lead to, by path: whoever runs the service says where they are. The reading
 * product has a setting of its own; without it, its stories have no words here, but lead on and back.
 */
export function serveOutsidePages(server: FastifyInstance, addresses: Record<string, string> = {}) {
  const sendStandIn = (reply: FastifyReply, path: string) =>
    sendPage(reply, {
      title: 'An outside page opens here',
      text: `It does once OUTSIDE_PAGES gives an address for "${path}".`,
    })
  for (const { link } of seedRewards.filter((reward) => reward.link !== '/')) {
    const address = addresses[link]
    server.get(link, (_request, reply) => (address ? reply.redirect(address) : sendStandIn(reply, link)))
  }

  server.get<{ Params: { episode: string } }>(
    '/reader/en/u/qnv-reader/:story/:episode',
    ({ params }, reply) =>
      sendPage(reply, {
        title: `Episode ${params.episode}`,
        text: 'The reading product shows its story here once READER_SITE gives its address.',
        content: `<button onclick="${tell('next')}">Next</button><button onclick="${tell('close')}">Close</button>`,
      }),
  )
  for (const { path, title, setting } of unset) {
    const text = `The page opens here once ${setting} gives its address.`
    server.get(path, (_request, reply) => sendPage(reply, { title, text }))
  }
}
