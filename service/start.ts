import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { sql } from 'drizzle-orm'
import fastify from 'fastify'
import { createAccounts } from './accounts'
import { loadCatalogue } from './catalogue'
import { serveContract } from './contractServer'
import { openDatabase } from './database/open'
import { createCodeCheck } from './developerCode'
import { allowLocalPages } from './devMenu/allowLocalPages'
import { startEmulator } from './emulator'
import { answerFailures } from './failures'
import { createFarewell } from './farewell'
import { createAddresses, createClipKeys, serveMedia, serveSubtitles, serveWebApp } from './files'
import { createFlags } from './flags'
import { lockFolder } from './folderLock'
import { serveNeighbours, type Tracked } from './neighbours'
import { createOutbox } from './outbox'
import { serveOutsidePages } from './outsidePages'
import { serveMailPages } from './pages/mailPages'
import { createPasswordResets } from './passwordResets'
import { findFreePorts } from './ports'
import { type LoggedRequest, logRequests, openLogFile } from './requestLog'
import { handlers } from './routes/all'
import { seed } from './seed/insert'
import type { Service } from './service'
import { serveSignIn } from './signInPaths'
import { serveTestRequests } from './testRequests'
import { viewerTables } from './viewerTables'

export interface StartOptions {
  /** A free one without it. */
  port?: number
  /** Keeps accounts, viewers, mails and the log; without it all is in memory and gone at the end. */
  dataFolder?: string
  /** Address of a running sign-in emulator; without it the service starts its own. */
  authEmulator?: string
  /** Opens the developer menu and other viewers' accounts; without it no code does. */
  developerCode?: string
  /** Folder of the built web app, or address of a development server. */
  webApp?: string
  /** Addresses of the pages that rewards lead to, by their paths here. */
  outsidePages?: Record<string, string>
  /** Offers the requests below `/test/`. */
  testRequests?: boolean
}

const projectId = 'demo-morvelatv'

/** Two services on one stored database would destroy it. */
async function holdFolder(folder: string) {
  mkdirSync(folder, { recursive: true })
  const addressFile = join(folder, 'address')
  const release = await lockFolder(folder)
  if (!release) {
    const address = existsSync(addressFile) ? `: ${readFileSync(addressFile, 'utf8')}` : ''
    throw new Error(`The service is running already${address}`)
  }
  // A service that was killed has left its own.
  rmSync(addressFile, { force: true })
  return { release, addressFile }
}

/** Starts the local content service and all that the app needs beside it, on one port of this machine. */
export async function startService(options: StartOptions = {}) {
  const { dataFolder, developerCode, webApp } = options
  const held = dataFolder ? await holdFolder(dataFolder) : undefined
  const [[freePort], emulator, { db, close: closeDatabase }] = await Promise.all([
    findFreePorts(1),
    options.authEmulator
      ? {
          url: options.authEmulator,
          headers: {},
          ready: async () => {},
          noteChange: () => {},
          close: async () => {},
        }
      : // Where the emulator itself would put them.
        startEmulator(projectId, dataFolder && join(dataFolder, 'accounts/auth_export/accounts.json')),
    openDatabase(dataFolder && join(dataFolder, 'database'), seed),
  ])
  const port = options.port || freePort
  const url = `http://localhost:${port}`
  const keyOf = createClipKeys(dataFolder)
  let clockOffsetMs = 0

  const accounts = createAccounts(emulator, projectId)
  const outbox = createOutbox(dataFolder && join(dataFolder, 'outbox'))
  const now = () => new Date(Date.now() + clockOffsetMs)
  const service: Service = {
    url,
    database: db,
    catalogue: await loadCatalogue(db, createAddresses(url, keyOf)),
    accounts,
    flags: createFlags(),
    outbox,
    passwordResets: createPasswordResets({ accounts, outbox, now, url }),
    viewers: new Map(),
    farewell: createFarewell(),
    now,
    isDeveloperCode: createCodeCheck(developerCode),
  }

  const server = fastify({ forceCloseConnections: true })
  answerFailures(server)
  allowLocalPages(server)
  const requests: LoggedRequest[] = []
  const logFile = dataFolder ? openLogFile(dataFolder) : undefined
  logRequests(server, (entry) => {
    if (options.testRequests) requests.push(entry)
    logFile?.write(entry)
  })
  let tracked: Tracked | undefined
  if (options.testRequests) {
    tracked = { visits: [], events: [] }
    const { visits, events } = tracked
    serveTestRequests(server, service, {
      requests,
      tracked,
      setClock: (offsetMs) => {
        clockOffsetMs = offsetMs
      },
      reset: async () => {
        const tables = viewerTables.map(({ table }) => table)
        await db.execute(sql`truncate ${sql.join(tables, sql`, `)} cascade`)
        await service.accounts.deleteAll()
        service.viewers.clear()
        service.flags.reset()
        clockOffsetMs = 0
        for (const list of [requests, visits, events, service.outbox.mails]) list.length = 0
      },
    })
  }
  serveContract(server, service, handlers)
  server.register(async (scope) => serveNeighbours(scope, service.flags, tracked))
  serveSignIn(server, emulator, service.passwordResets.send)
  serveMailPages(server, service)
  serveSubtitles(server)
  serveMedia(server, '/media/', keyOf)
  // Tests name the clips themselves.
  if (options.testRequests) serveMedia(server, '/test/media/')
  serveOutsidePages(server, options.outsidePages)
  if (webApp) serveWebApp(server, webApp)

  await server.listen({ port, host: '127.0.0.1' })
  if (held) writeFileSync(held.addressFile, url)
  return {
    url,
    close: async () => {
      await server.close()
      await logFile?.close()
      if (held) rmSync(held.addressFile, { force: true })
      await Promise.all([closeDatabase(), emulator.close()])
      held?.release()
    },
  }
}
