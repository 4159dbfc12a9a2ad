// Starts the local service from the command line: npx tsx service/main.ts
import { tmpdir } from 'node:os'
import { findPortFrom } from './http/ports'
import { startService } from './start'

async function main() {
  const { env } = process
  const { url, close } = await startService({
    port: env.PORT ? Number(env.PORT) : await findPortFrom(8787),
    dataFolder: env.DATA_FOLDER,
    authEmulator: env.AUTH_EMULATOR_ADDRESS,
    developerCode: env.DEVELOPER_CODE,
    webApp: env.WEB_APP,
    outsidePages: env.OUTSIDE_PAGES && JSON.parse(env.OUTSIDE_PAGES),
    testRequests: env.TEST_REQUESTS === 'true',
  })
  console.log(`Listening: ${url}`)

  // After Ctrl-C, both the terminal and the parent process send a signal. Ignore the second one.
  let isClosing = false
  const shutDown = async () => {
    if (isClosing) return
    isClosing = true
    await close()
    process.exit()
  }
  for (const event of ['SIGINT', 'SIGTERM', 'disconnect']) process.on(event, shutDown)
}

main().catch((error) => {
  // Node's error doesn't say which disk is full, so name both folders that the service writes to.
  const folders = [process.env.DATA_FOLDER, tmpdir()].filter(Boolean).join(' or ')
  const isDiskFull = error?.code === 'ENOSPC'
  console.error(isDiskFull ? `The disk is full: no space left in ${folders}` : (error?.message ?? error))
  process.exit(1)
})
