/*
 * Sets up a service and a `WsService` that finds it through a temporary folder, and hands both to
 * a test together with the logged lines and a way to end them.
 */
import { type LogRecord, ScopedLogger } from '@shared/logger'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { WsService } from './WsService'

/** An open link to a classroom service, which announces itself in the folder that it is given. */
export async function startLink<Service extends { close(): Promise<void> }>(
  startService: (discoveryFolder: string) => Promise<Service>,
) {
  // Has to be set before the `WsService` is made, whose constructor throws without it.
  process.env.NATIVE_WEBSOCKET_SERVICE = 'Quendal'
  const discoveryFolder = await mkdtemp(join(tmpdir(), 'discovery-'))
  const service = await startService(discoveryFolder)
  const log: LogRecord[] = []
  const logger = new ScopedLogger((record) => log.push(record), 'app')
  const ws = new WsService({ discoveryFolder }, logger)
  await ws.waitConnect()
  return {
    ws,
    service,
    logger,
    discoveryFolder,
    logged: () => log.map(({ args }) => args.join(' ')),
    async end() {
      // With reconnecting left on, the closed link would try again a second later, after the test.
      ws.updateOptions({ reconnect: false })
      ws.close()
      await service.close()
      await rm(discoveryFolder, { recursive: true })
    },
  }
}
