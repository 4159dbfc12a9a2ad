// npm start: everything that the app needs on this machine, and the app itself in a browser.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { buildWeb, webFolder } from './build-web.mjs'
import { fail, installPackages, root } from './setup.mjs'

installPackages()

const service = spawn(process.execPath, ['--import', 'tsx', join(root, 'service/main.ts')], {
  cwd: root,
  env: { DATA_FOLDER: join(root, 'data'), WEB_APP: webFolder, ...process.env },
  // With this channel the service notices when this process is gone, however that ended.
  stdio: ['ignore', 'pipe', 'inherit', 'ipc'],
})
// Ctrl-C reaches the service as well: it saves what it holds, and this process ends after it.
process.on('SIGINT', () => {})
process.on('SIGTERM', () => service.kill())
service.on('exit', (code) => process.exit(code ?? 1))

const [[line]] = await Promise.all([once(service.stdout, 'data'), buildWeb()])
const [url] = String(line).match(/http\S+/) ?? fail('The service did not start: see the lines above.')
console.log(`Ready: ${url}`)
