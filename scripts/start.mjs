// npm start: everything that the app needs on this machine, and the app itself in a browser.
// npm run dev: the same with Expo's development server, which shows changes at once and serves phones too.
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
  // With this channel the service notices when this process is gone, however that ended.
  stdio: ['ignore', 'pipe', 'inherit', 'ipc'],
})
// The service saves what it holds; this process ends after it.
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

const [[line]] = await Promise.all([
  once(service.stdout, 'data'),
  developmentServer ? startDevelopmentServer() : buildWeb(),
])
const [url] = String(line).match(/http\S+/) ?? fail('The service did not start: see the lines above.')
console.log(`Ready: ${url}`)
