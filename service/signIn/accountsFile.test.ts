/** @jest-environment node */
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createAccountsFile } from './accountsFile'

let folder: string
let emulator: Server
let address: string
beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'accounts-file-'))
  // One body serves both requests: `save` stores it byte for byte, and `restore` reads its empty
  // `error` list as every account accepted.
  emulator = createServer((_request, response) => response.end('{"users":[],"error":[]}')).listen(
    0,
    '127.0.0.1',
  )
  await once(emulator, 'listening')
  address = `http://127.0.0.1:${(emulator.address() as AddressInfo).port}/accounts`
})
afterEach(() => {
  rmSync(folder, { recursive: true })
  emulator.close()
  emulator.closeAllConnections()
})

it('keeps the previous file if accounts cannot be saved', async () => {
  const path = join(folder, 'accounts.json')
  const file = createAccountsFile(path, address)
  // `save` writes to the `.new` path first. A folder there makes that write fail before the
  // rename, so the old content must survive.
  writeFileSync(path, 'previous accounts')
  // Create a folder with the new file's name, so that writing fails.
  mkdirSync(`${path}.new`)
  await expect(file.save()).rejects.toThrow()
  expect(readFileSync(path, 'utf8')).toBe('previous accounts')
  rmSync(`${path}.new`, { recursive: true })
  await file.save()
  expect(readFileSync(path, 'utf8')).toContain('"users":[]')
})

it('reports a malformed file, and makes a copy of it', async () => {
  const path = join(folder, 'accounts.json')
  const file = createAccountsFile(path, address)
  // The list needs at least one user, because `upload` returns early for an empty one and would
  // send no request.
  writeFileSync(path, '{"users":[{"localId":"u"}]}')
  const reportError = jest.spyOn(console, 'error').mockImplementation()
  await file.restore()
  expect(reportError).not.toHaveBeenCalled()
  // The JSON is cut off, so parsing throws before any request. `upload` returns the parser's
  // message, and `restore` then copies the file and logs once.
  writeFileSync(path, '{"users":[{"localId"')
  await file.restore()
  expect(reportError).toHaveBeenCalledTimes(1)
  // The copy's name ends with the current time, so search for its fixed part.
  const copy = readdirSync(folder).find((name) => name.includes('broken'))
  expect(readFileSync(join(folder, copy ?? ''), 'utf8')).toBe('{"users":[{"localId"')
})
