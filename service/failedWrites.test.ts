/** @jest-environment node */
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createAccountsFile } from './accountsFile'
import { type LoggedRequest, openLogFile } from './requestLog'

// A folder in a file's place can't be written to, just as a full disk.
let folder: string
let told: jest.SpyInstance
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'failed-writes-'))
  told = jest.spyOn(console, 'error').mockImplementation()
})
afterEach(() => rmSync(folder, { recursive: true }))

const request: LoggedRequest = {
  time: '',
  method: 'GET',
  path: '/api/qnv/v1/user/get-token?userId=u-1&language=de',
  status: 200,
  durationInMs: 1,
  userId: 'u-1',
  headers: { 'device-id': 'd-1', language: 'de' },
  body: {
    dataFields: { email: 'ann@example.com', note: 'write to ann@example.com' },
    fromUserId: 'u-2',
    long: 'x'.repeat(1e6),
  },
}

it('logs no requests while it can write none, says so once, and goes on', async () => {
  const path = join(folder, 'requests.log')
  const log = openLogFile(folder)
  mkdirSync(path)
  const hasFailed = new Promise((resolve) => told.mockImplementation(resolve))
  log.write(request)
  await hasFailed
  rmSync(path, { recursive: true })
  log.write(request)
  await log.close()
  expect(readFileSync(path, 'utf8')).toContain('get-token')
  expect(told).toHaveBeenCalledTimes(1)
})

it('logs requests without what tells whose they are, and keeps the last run', async () => {
  writeFileSync(join(folder, 'requests.log'), 'the last run')
  const log = openLogFile(folder)
  log.write(request)
  await log.close()
  expect(readFileSync(join(folder, 'requests-before.log'), 'utf8')).toBe('the last run')
  const line = readFileSync(join(folder, 'requests.log'), 'utf8')
  expect(line).toMatch(/get-token\?userId=\*\*\*&language=de.*"language":"de"/)
  expect(line).not.toMatch(/[ud]-\d|example/)
})

describe('accounts', () => {
  let emulator: Server
  let address: string
  beforeEach(async () => {
    emulator = createServer((_request, answer) => answer.end('{"users":[],"error":[]}')).listen(
      0,
      '127.0.0.1',
    )
    await once(emulator, 'listening')
    address = `http://127.0.0.1:${(emulator.address() as AddressInfo).port}/accounts`
  })
  afterEach(() => {
    emulator.close()
    emulator.closeAllConnections()
  })

  it('stay as they were saved when they cannot be saved again', async () => {
    const path = join(folder, 'accounts.json')
    const file = createAccountsFile(path, address)
    writeFileSync(path, 'the old ones')
    mkdirSync(`${path}.new`)
    await expect(file.save()).rejects.toThrow()
    expect(readFileSync(path, 'utf8')).toBe('the old ones')
    rmSync(`${path}.new`, { recursive: true })
    await file.save()
    expect(readFileSync(path, 'utf8')).toContain('"users":[]')
  })

  it('are kept and told of when their file is broken', async () => {
    const path = join(folder, 'accounts.json')
    const file = createAccountsFile(path, address)
    writeFileSync(path, '{"users":[{"localId":"u"}]}')
    await file.restore()
    expect(told).not.toHaveBeenCalled()
    writeFileSync(path, '{"users":[{"localId"')
    await file.restore()
    expect(told).toHaveBeenCalledTimes(1)
    const kept = readdirSync(folder).find((name) => name.includes('broken'))
    expect(readFileSync(join(folder, kept ?? ''), 'utf8')).toBe('{"users":[{"localId"')
  })
})
