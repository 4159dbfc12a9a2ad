import { once } from 'node:events'
import { createServer } from 'node:net'

export async function findFreePorts(count: number) {
  const servers = Array.from({ length: count }, () => createServer().listen(0, '127.0.0.1'))
  await Promise.all(servers.map((server) => once(server, 'listening')))
  const ports = servers.map((server) => (server.address() as { port: number }).port)
  await Promise.all(servers.map((server) => once(server.close(), 'close')))
  return ports
}

/** Returns the given port or, if it is in use, the next higher one that is free. */
export async function findPortFrom(port: number): Promise<number> {
  const server = createServer()
  const isFree = await new Promise((resolve) => {
    server.once('error', () => resolve(false)).listen(port, '127.0.0.1', () => resolve(true))
  })
  if (!isFree) return findPortFrom(port + 1)
  await once(server.close(), 'close')
  return port
}
