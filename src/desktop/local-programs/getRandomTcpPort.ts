import { once } from 'node:events'
import { createServer, type AddressInfo } from 'node:net'

/** A free port for a program that is about to start. */
export async function getRandomTcpPort(): Promise<number> {
  const server = createServer().listen(0)
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  server.close()
  await once(server, 'close')
  return port
}
