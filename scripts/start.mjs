// npm start: starts the local service, which also serves the web app.
// npm run dev: the same with Expo's development server, so that changes show immediately and phones can connect.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { buildWeb, webFolder } from './build-web.mjs'
import { fail, installPackages, root } from './setup.mjs'

installPackages()

const developmentServer = process.argv.includes('--dev') ? 'http://localhost:8081' : undefined

const service = spawn(process.execPath, ['--import', 'tsx', join(root, 'service/main.ts')], {
  cwd: root,
  env: { DATA_FOLDER: join(root, 'data'), WEB_APP: developmentServer ?? webFolder, ...process.env },
  // If this process is killed, the IPC channel closes, and the service stops, too.
  stdio: ['ignore', 'pipe', 'inherit', 'ipc'],
})
// The service needs time to save its data, so this process waits until it has exited.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => service.kill(signal))
service.on('exit', (code) => process.exit(code ?? 1))

function startDevelopmentServer() {
  const { port } = new URL(developmentServer)
  const expo = spawn(process.execPath, [join(root, 'node_modules/expo/bin/cli'), 'start', '--port', port], {
    cwd: root,
    stdio: 'inherit',
  })
  expo.on('exit', () => service.kill())
  process.on('exit', () => expo.kill())
}

const [[output]] = await Promise.all([
  once(service.stdout, 'data'),
  developmentServer ? startDevelopmentServer() : buildWeb(),
])
const [url] = String(output).match(/http\S+/) ?? fail('The service did not start. See the messages above.')
console.log(`Ready: ${url}\nPress Ctrl+C to stop.`)
