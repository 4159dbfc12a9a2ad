/** @jest-environment node */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type LoggedRequest, openLogFile } from './requestLog'

let folder: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'request-log-'))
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

it('reports a failed write once, and logs later requests again', async () => {
  const path = join(folder, 'requests.log')
  const log = openLogFile(folder)
  // Create a folder with the log file's name, so that writing fails.
  mkdirSync(path)
  const reportError = jest.spyOn(console, 'error')
  const hasFailed = new Promise((resolve) => reportError.mockImplementation(resolve))
  log.write(request)
  await hasFailed
  rmSync(path, { recursive: true })
  log.write(request)
  await log.close()
  expect(readFileSync(path, 'utf8')).toContain('get-token')
  expect(reportError).toHaveBeenCalledTimes(1)
})

it('logs no personal data, and keeps the log of the previous launch', async () => {
  writeFileSync(join(folder, 'requests.log'), 'previous requests')
  const log = openLogFile(folder)
  log.write(request)
  await log.close()
  expect(readFileSync(join(folder, 'requests-before.log'), 'utf8')).toBe('previous requests')
  const line = readFileSync(join(folder, 'requests.log'), 'utf8')
  expect(line).toMatch(/get-token\?userId=\*\*\*&language=de.*"language":"de"/)
  expect(line).not.toMatch(/[ud]-\d|example/)
})
