import { once } from 'node:events'
import { createServer } from 'node:net'

async function isFree(port: number) {
  const server = createServer()
  const hasOpened = await new Promise((resolve) => {
    server.once('error', () => resolve(false)).listen(port, '127.0.0.1', () => resolve(true))
  })
  if (hasOpened) await once(server.close(), 'close')
  return hasOpened
}

/** Returns the given port or, if it is in use, the next higher one that is free. */
export async function findPortFrom(port: number): Promise<number> {
  return (await isFree(port)) ? port : findPortFrom(port + 1)
}

/**
 * Each process begins at another port. If the system chose the ports, two services that start at the same time could
 * get the same ones, because they are only used some seconds later.
 */
let nextPort = 20_000 + (process.pid % 1200) * 10

export async function findFreePorts(count: number) {
  const ports: number[] = []
  while (ports.length < count) {
    const port = nextPort
    nextPort += 1
    if (await isFree(port)) ports.push(port)
  }
  return ports
}
