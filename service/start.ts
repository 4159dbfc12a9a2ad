import { createWriteStream, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { sql } from 'drizzle-orm'
import fastify from 'fastify'
import { branchMigration, progressResetHistory, seriesProgress } from '@/contract/database/progress'
import { claimedReward } from '@/contract/database/rewards'
import { qnvUserTransferHistory, user, userDevice } from '@/contract/database/users'
import { bonusPocket, coinsBalance, coinsPurchase, episodeUnlock } from '@/contract/database/wallet'
import { createAccounts } from './accounts'
import { loadCatalogue } from './catalogue'
import { serveContract } from './contractServer'
import { openDatabase } from './database/open'
import { createEmailLinkTable } from './emailLinks'
import { startEmulator } from './emulator'
import { answerFailures } from './failures'
import { mediaVersion, serveMedia, serveWebApp } from './files'
import { createFlags } from './flags'
import { createCrmTables, crmEvent, crmProfile } from './messaging/crm'
import { serveNeighbours, type Tracked } from './neighbours'
import { createOutbox } from './outbox'
import { serveOutsidePages } from './outsidePages'
import { passThrough } from './passThrough'
import { findFreePorts } from './ports'
import { type LoggedRequest, logRequests } from './requestLog'
import { handlers } from './routes/all'
import { seed } from './seed/insert'
import type { Service } from './service'
import { serveTestRequests } from './testRequests'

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

async function openSeededDatabase(dataFolder?: string) {
  const { db, close } = await openDatabase(dataFolder && join(dataFolder, 'database'), seed)
  await createEmailLinkTable(db)
  await createCrmTables(db)
  return { db, close }
}

const viewerTables = [
  user,
  userDevice,
  qnvUserTransferHistory,
  seriesProgress,
  branchMigration,
  progressResetHistory,
  episodeUnlock,
  coinsBalance,
  coinsPurchase,
  bonusPocket,
  claimedReward,
  crmProfile,
  crmEvent,
]

/** Two services on one stored database would destroy it. */
async function refuseSecondUser(addressFile: string) {
  const address = existsSync(addressFile) && readFileSync(addressFile, 'utf8')
  const isRunning =
    address &&
    (await fetch(`${address}/api/frontend`).then(
      () => true,
      () => false,
    ))
  if (isRunning) throw new Error(`The service is running already: ${address}`)
}

/** Starts the local content service and all that the app needs beside it, on one port of this machine. */
export async function startService(options: StartOptions = {}) {
  const { dataFolder, developerCode, webApp } = options
  const addressFile = dataFolder && join(dataFolder, 'address')
  if (addressFile) await refuseSecondUser(addressFile)
  if (dataFolder) mkdirSync(dataFolder, { recursive: true })
  const [[freePort], emulator, { db, close: closeDatabase }] = await Promise.all([
    findFreePorts(1),
    options.authEmulator
      ? { url: options.authEmulator, close: async () => {} }
      : startEmulator(projectId, dataFolder && join(dataFolder, 'accounts')),
    openSeededDatabase(dataFolder),
  ])
  const port = options.port || freePort
  const url = `http://localhost:${port}`
  const version = mediaVersion()
  let clockOffsetMs = 0

  const service: Service = {
    url,
    database: db,
    catalogue: await loadCatalogue(db, (path) => `${url}${path}?v=${version}`),
    accounts: createAccounts(emulator.url, projectId),
    flags: createFlags(),
    outbox: createOutbox(dataFolder && join(dataFolder, 'outbox')),
    viewers: new Map(),
    now: () => new Date(Date.now() + clockOffsetMs),
    isDeveloperCode: (code) => Boolean(developerCode) && code === developerCode,
  }

  const server = fastify({ forceCloseConnections: true })
  answerFailures(server)
  const requests: LoggedRequest[] = []
  const logFile = dataFolder ? createWriteStream(join(dataFolder, 'requests.log')) : undefined
  logRequests(server, (entry) => {
    if (options.testRequests) requests.push(entry)
    logFile?.write(`${JSON.stringify(entry)}\n`)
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
        await db.execute(sql`truncate ${sql.join(viewerTables, sql`, `)} cascade`)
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
  // Where the sign-in SDK looks for its emulator when it is told this address.
  const emulatorPaths = ['/identitytoolkit.googleapis.com/*', '/securetoken.googleapis.com/*', '/emulator/*']
  passThrough(server, emulator.url, emulatorPaths)
  serveMedia(server)
  serveOutsidePages(server, options.outsidePages)
  if (webApp) serveWebApp(server, webApp)

  await server.listen({ port, host: '127.0.0.1' })
  if (addressFile) writeFileSync(addressFile, url)
  return {
    url,
    close: async () => {
      await server.close()
      logFile?.end()
      if (addressFile) rmSync(addressFile, { force: true })
      await Promise.all([closeDatabase(), emulator.close()])
    },
  }
}
