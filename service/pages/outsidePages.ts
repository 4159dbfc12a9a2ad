import type { FastifyInstance, FastifyReply } from 'fastify'
import { seedRewards } from '../seed/rewards'
import { sendPage } from './page'

/** Placeholders for outside pages. The app opens them if the environment variable `setting` isn't set. */
const placeholders = [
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

/** Returns a script that sends a message to the app. */
const postMessageScript = (action: string) => {
  const message = `'{&quot;action&quot;:&quot;${action}&quot;}'`
  return `(window.ReactNativeWebView ?? parent).postMessage(${message}, '*')`
}

/**
 * Serves placeholders for outside pages: the pages that rewards link to, the stories of the reading product, and the
 * legal and support pages. `addresses` has the real page for each path that a reward links to.
 */
export function serveOutsidePages(server: FastifyInstance, addresses: Record<string, string> = {}) {
  const sendPlaceholder = (reply: FastifyReply, path: string) =>
    sendPage(reply, {
      title: 'An outside page opens here',
      text: `It does once OUTSIDE_PAGES gives an address for "${path}".`,
    })
  for (const { link } of seedRewards.filter((reward) => reward.link !== '/')) {
    const address = addresses[link]
    server.get(link, (_request, reply) => (address ? reply.redirect(address) : sendPlaceholder(reply, link)))
  }

  server.get<{ Params: { episode: string } }>(
    '/reader/en/u/qnv-reader/:story/:episode',
    ({ params }, reply) =>
      sendPage(reply, {
        title: `Episode ${params.episode}`,
        text: 'The reading product shows its story here once READER_SITE gives its address.',
        content: `<button onclick="${postMessageScript('next')}">Next</button><button onclick="${postMessageScript('close')}">Close</button>`,
      }),
  )
  for (const { path, title, setting } of placeholders) {
    const text = `The page opens here once ${setting} gives its address.`
    server.get(path, (_request, reply) => sendPage(reply, { title, text }))
  }
}
