// Runs the local content service by itself: npx tsx service/main.ts
import { tmpdir } from 'node:os'
import { findPortFrom } from './ports'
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

  // Ctrl-C comes from the terminal and again from whoever started this: the second must not cut the first short.
  let isEnding = false
  const end = async () => {
    if (isEnding) return
    isEnding = true
    await close()
    process.exit()
  }
  for (const reason of ['SIGINT', 'SIGTERM', 'disconnect']) process.on(reason, end)
}

main().catch((error) => {
  // The system doesn't say where.
  const places = [process.env.DATA_FOLDER, tmpdir()].filter(Boolean).join(' or ')
  const isFull = error?.code === 'ENOSPC'
  console.error(isFull ? `The disk is full: there is no room in ${places}` : (error?.message ?? error))
  process.exit(1)
})
