/*
 * Sends logged errors to a local HTTP server through `startCrashReports` and checks what arrives
 * there.
 */
import { ScopedLogger } from '@shared/logger'
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { text } from 'node:stream/consumers'
import { expect, test } from 'vitest'
import { startCrashReports } from './crashReports'

test('errors reach the crash reporting service, those of scoped loggers do not', async () => {
  const reports: string[] = []
  const server = createServer(async (request, response) => {
    reports.push(await text(request))
    response.end('{}')
  }).listen(0, '127.0.0.1')
  // Port 0 lets the system pick a free port, which `address()` can tell only once the server
  // listens.
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo

  const logger = new ScopedLogger(() => {}, 'app')
  logger.setCaptureException(
    startCrashReports({ endpoint: `http://key@127.0.0.1:${port}/7`, release: '1.0.0.1-linux', environment: 'test' }),
  )
  logger.scope('iot').error(new Error('written only'))
  logger.error(new Error('the roof leaks'))
  logger.error('rooms', 12)
  // Reports are sent without anybody waiting for them, so the test polls until both are there.
  await expect.poll(() => reports.length).toBe(2)
  server.close()

  // They travel side by side, so either may be the first.
  const roof = reports.find((report) => report.includes('the roof leaks'))
  // This compares the raw JSON, so the two fields must stay neighbours in this order.
  expect(roof).toContain('"environment":"test","release":"1.0.0.1-linux"')
  expect(reports.find((report) => report !== roof)).toContain('rooms 12')
})
