// Runs the local content service by itself: npx tsx service/main.ts
import { type StartOptions, startService } from './start'

const { env } = process
const options: StartOptions = {
  port: Number(env.PORT) || undefined,
  dataFolder: env.DATA_FOLDER,
  authEmulator: env.AUTH_EMULATOR_ADDRESS,
  developerCode: env.DEVELOPER_CODE,
  webApp: env.WEB_APP,
  testRequests: env.TEST_REQUESTS === 'true',
}

startService(options).then(
  ({ url, close }) => {
    console.log(`Listening: ${url}`)
    const end = () => close().then(() => process.exit())
    process.once('SIGINT', end).once('SIGTERM', end).once('disconnect', end)
  },
  (error) => {
    console.error(error)
    process.exit(1)
  },
)
