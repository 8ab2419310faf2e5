import { type LogRecord, ScopedLogger } from '@shared/logger'
import { defaultSettings } from '@shared/settings'
import type { TransferChange, TransferRecord } from '@shared/transfer-record'
import { FakeShell } from '@shell/testing/FakeShell'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { WebsocketClient } from '../classroom-link'
import { AccDownloadService } from './AccDownloadService'
import { AccUploadService } from './AccUploadService'

/** Both transfer services on an open link to a storage driver, and everything that they tell their listeners. */
export async function startTransfers<Driver extends { url: string; close(): Promise<void> }>(
  startDriver: (folder: string) => Promise<Driver>,
) {
  const folder = await mkdtemp(join(tmpdir(), 'transfers-'))
  let driver = await startDriver(join(folder, 'driver'))
  const log: LogRecord[] = []
  const logger = new ScopedLogger((record) => log.push(record), 'app')
  const wsClient = new WebsocketClient(
    `${driver.url}/storage-driver`,
    { reconnect: false, headers: { appCode: 'client' } },
    logger,
  )
  const opened = () => new Promise<void>((resolve) => wsClient.once('Open', () => resolve()))
  wsClient.connect()
  await opened()

  const shell = new FakeShell()
  shell.app.userFolder = folder
  const server = { wsClient, getConfig: () => defaultSettings.storage }
  const downloads = new AccDownloadService(server, shell, logger)
  const uploads = new AccUploadService(server, shell, logger)
  const told: { change: TransferChange; records: TransferRecord[] }[] = []
  for (const service of [downloads, uploads]) {
    // Records go on changing, so what is kept is what they were.
    service.onUpdate((change, records) => told.push({ change, records: structuredClone(records) }))
  }
  return {
    folder,
    driver,
    server,
    shell,
    logger,
    log,
    downloads,
    uploads,
    told,
    /** Each change with the states that it brought. */
    changes: () => told.map(({ change, records }) => [change, ...records.map(({ status }) => status)]),
    /** After the driver was closed: starts another one. */
    async reconnect() {
      driver = await startDriver(join(folder, 'driver'))
      wsClient.reconnect(`${driver.url}/storage-driver`)
      await opened()
    },
    async end() {
      wsClient.close()
      await driver.close()
      await rm(folder, { recursive: true, maxRetries: 3 })
    },
  }
}
