/** @jest-environment node */
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { createAccounts } from './accounts'

it("doesn't take an error of the emulator for an invalid token or code", async () => {
  // The handler reads this variable at each request, so assigning 500 later turns refusals into
  // failures without a second server.
  let status = 400
  const emulator = createServer((_request, response) => response.writeHead(status).end('{}'))
  await once(emulator.listen(0, '127.0.0.1'), 'listening')
  const url = `http://127.0.0.1:${(emulator.address() as AddressInfo).port}`
  const accounts = createAccounts(
    { url, headers: {}, whenReady: async () => {}, scheduleSave: () => {} },
    'p',
  )
  try {
    // Status 400 becomes 'refused' inside `call`, which `findByToken` maps to undefined and
    // `setPassword` to false.
    expect(await accounts.findByToken('revoked')).toBeUndefined()
    expect(await accounts.setPassword('used', 'secret')).toBe(false)
    status = 500
    await expect(accounts.findByToken('valid')).rejects.toThrow('status 500')
    await expect(accounts.setPassword('valid', 'secret')).rejects.toThrow('status 500')
    await expect(accounts.findByEmail('taken@example.com')).rejects.toThrow('status 500')
  } finally {
    // `close` only stops new connections, so the ones that `fetch` keeps alive must be ended
    // separately.
    emulator.close()
    emulator.closeAllConnections()
  }
})
