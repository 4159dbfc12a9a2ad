import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { sql } from 'drizzle-orm'
import fastify from 'fastify'
import { serveContract } from './contractServer'
import { lockFolder } from './database/folderLock'
import { openDatabase } from './database/open'
import { viewerTables } from './database/viewerTables'
import { allowLocalOrigins } from './http/cors'
import { handleErrors } from './http/errorHandler'
import { createClipSigner, createMediaUrls, serveMedia, serveSubtitles } from './http/media'
import { findFreePorts } from './http/ports'
import { type LoggedRequest, logRequests, openLogFile } from './http/requestLog'
import { serveWebApp } from './http/webApp'
import { createFlags } from './otherServices/flags'
import { type AnalyticsLog, serveOtherServices } from './otherServices/routes'
import { createOutbox } from './outbox'
import { serveMailPages } from './pages/mailPages'
import { serveOutsidePages } from './pages/outsidePages'
import { handlers } from './routes/all'
import { seed } from './seed/insert'
import { loadCatalogue } from './series/catalogue'
import type { Service } from './service'
import { createAccounts } from './signIn/accounts'
import { type Emulator, startEmulator } from './signIn/emulator'
import { createPasswordResets } from './signIn/passwordResets'
import { serveSignIn } from './signIn/routes'
import { serveTestRequests } from './testRequests'
import { createDeletions } from './viewers/deletion'
import { createCodeCheck } from './viewers/developerCode'

export interface StartOptions {
  /** Default: any free port. */
  port?: number
  /** Folder for accounts, the database, e-mails and the request log. Without it, everything is in memory. */
  dataFolder?: string
  /** URL of a running sign-in emulator. Default: the service starts one. */
  authEmulator?: string
  /** Opens the developer menu, and lets testers sign in as any viewer. By default, every code is rejected. */
  developerCode?: string
  /** Folder of the built web app, or URL of a development server. */
  webApp?: string
  /** Redirects from paths of this service to outside pages. */
  outsidePages?: Record<string, string>
  /** Adds the routes below `/test/`, with which browser tests control the service. */
  testRequests?: boolean
}

const projectId = 'demo-morvelatv'

/** Locks the data folder, because two services on one database would corrupt it. */
async function claimDataFolder(folder: string) {
  mkdirSync(folder, { recursive: true })
  const addressFile = join(folder, 'address')
  const release = await lockFolder(folder)
  if (!release) {
    const address = existsSync(addressFile) ? `: ${readFileSync(addressFile, 'utf8')}` : ''
    throw new Error(`The service is already running${address}`)
  }
  // Delete the address file that a killed service has left behind.
  rmSync(addressFile, { force: true })
  return {
    publishAddress: (url: string) => writeFileSync(addressFile, url),
    release: () => {
      rmSync(addressFile, { force: true })
      release()
    },
  }
}

const connectToEmulator = (url: string): Emulator => ({
  url,
  headers: {},
  whenReady: async () => {},
  scheduleSave: () => {},
  close: async () => {},
})

/** Starts the local service. It replaces all servers that the app needs, on one port of this machine. */
export async function startService(options: StartOptions = {}) {
  const { dataFolder, developerCode, webApp } = options
  const claim = dataFolder ? await claimDataFolder(dataFolder) : undefined
  const [[freePort], emulator, { db, close: closeDatabase }] = await Promise.all([
    findFreePorts(1),
    options.authEmulator
      ? connectToEmulator(options.authEmulator)
      : // The same path as in an export by `firebase emulators:export`, so that its accounts can be restored, too.
        startEmulator(projectId, dataFolder && join(dataFolder, 'accounts/auth_export/accounts.json')),
    openDatabase(dataFolder && join(dataFolder, 'database'), seed),
  ])
  const port = options.port || freePort
  const url = `http://localhost:${port}`
  const signClip = createClipSigner(dataFolder)
  let clockOffsetMs = 0

  const accounts = createAccounts(emulator, projectId)
  const outbox = createOutbox(dataFolder && join(dataFolder, 'outbox'))
  const now = () => new Date(Date.now() + clockOffsetMs)
  const service: Service = {
    url,
    database: db,
    catalogue: await loadCatalogue(db, createMediaUrls(url, signClip)),
    accounts,
    flags: createFlags(),
    outbox,
    passwordResets: createPasswordResets({ accounts, outbox, now, url }),
    viewers: new Map(),
    deletions: createDeletions(),
    now,
    isDeveloperCode: createCodeCheck(developerCode),
  }

  const server = fastify({ forceCloseConnections: true })
  handleErrors(server)
  allowLocalOrigins(server)
  const requests: LoggedRequest[] = []
  const logFile = dataFolder ? openLogFile(dataFolder) : undefined
  logRequests(server, (entry) => {
    if (options.testRequests) requests.push(entry)
    logFile?.write(entry)
  })
  let analyticsLog: AnalyticsLog | undefined
  if (options.testRequests) {
    analyticsLog = { visits: [], events: [] }
    const { visits, events } = analyticsLog
    serveTestRequests(server, service, {
      requests,
      analyticsLog,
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
  server.register(async (scope) => serveOtherServices(scope, service.flags, analyticsLog))
  serveSignIn(server, emulator, service.passwordResets.send)
  serveMailPages(server, service)
  serveSubtitles(server)
  serveMedia(server, '/media/', signClip)
  // Browser tests request clips by file name, without a signature.
  if (options.testRequests) serveMedia(server, '/test/media/')
  serveOutsidePages(server, options.outsidePages)
  if (webApp) serveWebApp(server, webApp)

  await server.listen({ port, host: '127.0.0.1' })
  claim?.publishAddress(url)
  return {
    url,
    close: async () => {
      await server.close()
      await logFile?.close()
      await Promise.all([closeDatabase(), emulator.close()])
      claim?.release()
    },
  }
}
