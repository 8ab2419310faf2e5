import type { CaptureException } from '@shared/logger'
import { createStackParser, createTransport } from '@sentry/core'
import { nodeStackLineParser, ServerRuntimeClient } from '@sentry/core/server'

export interface CrashReportOptions {
  /** Address of the reporting service with its public key and project number. */
  endpoint: string
  release: string
  environment?: string
}

/** Connects to the crash reporting service and returns what reports one exception. */
export function startCrashReports({ endpoint, release, environment }: CrashReportOptions): CaptureException {
  const client = new ServerRuntimeClient({
    dsn: endpoint,
    release,
    environment,
    platform: 'node',
    runtime: { name: 'node', version: process.version },
    stackParser: createStackParser(nodeStackLineParser()),
    integrations: [],
    transport: (options) =>
      createTransport(options, async ({ body }) => {
        const response = await fetch(options.url, { method: 'POST', body: body as string | Uint8Array<ArrayBuffer> })
        return { statusCode: response.status }
      }),
  })
  client.init()
  return (exception) => void client.captureException(exception)
}
