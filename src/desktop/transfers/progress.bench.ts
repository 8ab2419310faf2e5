import { defaultSettings } from '@shared/settings'
import { FileTransferStatus } from '@shared/transfer-record'
import { FakeShell } from '@shell/testing/FakeShell'
import { once } from 'node:events'
import { mkdtemp, rm } from 'node:fs/promises'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'
import { report } from '../../../tools/benchmark'
import { WebsocketClient } from '../classroom-link'
import { LoggerService } from '../logging'
import { AccUploadService } from './AccUploadService'

const seconds = 5
const pushesPerSecond = 200

test('a busy driver leaves the desktop process free', async (context) => {
  const shell = new FakeShell()
  shell.app.userFolder = await mkdtemp(join(tmpdir(), 'progress-'))
  const server = new WebSocketServer({ port: 0, host: '127.0.0.1' })
  await once(server, 'listening')
  const logger = new LoggerService(shell)
  const address = `ws://127.0.0.1:${(server.address() as AddressInfo).port}`
  const wsClient = new WebsocketClient(address, { reconnect: false }, logger.scope('accServer'))
  const opened = new Promise<void>((resolve) => wsClient.once('Open', () => resolve()))
  wsClient.connect()
  const [driver] = await once(server, 'connection')
  await opened
  driver.on('message', (text: Buffer) => {
    const { messageId } = JSON.parse(String(text))
    driver.send(JSON.stringify({ messageId, code: '000000', data: {} }))
  })

  const uploads = new AccUploadService({ wsClient, getConfig: () => defaultSettings.storage }, shell, logger)
  const files = Array.from({ length: 1000 }, (_, index) => ({
    transferUid: `transfer-${index}`,
    filePath: `/home/teacher/lessons/${index}.pptx`,
    totalSize: 1e6,
    name: `${index}.pptx`,
    parentUid: 'folder',
    storageUid: 'store',
  }))
  await uploads.uploadFiles({ taskUid: 'task', groupId: 'my-document', files })
  let heard = 0
  // As pages do.
  uploads.onUpdate(() => (heard += structuredClone(uploads.listRecords()).length))

  /** Processor time while the driver reports to a socket. */
  const load = async (socket: WebSocket) => {
    const before = process.cpuUsage()
    for (let index = 0; index < seconds * pushesPerSecond; index++) {
      const progress = { totalSize: 1e6, transferSize: index, status: FileTransferStatus.ing }
      const param = { taskId: 'task', transferId: `transfer-${index % files.length}`, ...progress }
      socket.send(JSON.stringify({ method: 'acc.storageDriver.progressService.upload', param }))
      await wait(1000 / pushesPerSecond)
    }
    const { user, system } = process.cpuUsage(before)
    return (user + system) / 1e4 / seconds
  }
  const figure = await load(driver)
  const listener = new WebSocket(address).on('message', (text) => JSON.parse(String(text)))
  const [bare] = await once(server, 'connection')
  const floor = await load(bare)
  listener.close()
  expect(heard).toBeGreaterThan(files.length)
  report(context, { name: 'upload progress, 200 a second', figure, floor, unit: '% of a core' })

  wsClient.close()
  server.close()
  await rm(shell.app.userFolder, { recursive: true, maxRetries: 3 })
})
