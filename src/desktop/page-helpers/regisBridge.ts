import { bridgeMessages } from '@shared/desktopFacts'
import type { LogRecord } from '@shared/logger'
import type { Settings } from '@shared/settings'
import type { Shell } from '@shell/types'
import { networkInterfaces } from 'node:os'
import type { LoggerService } from '../logging'
import * as files from './files'
import { getIpRange } from './ipRanges'
import { decryptResponseData, encryptRequestParams } from './requestCipher'

/** What pages may have done to files, by name. */
const fileOperations: Record<string, ((...args: any[]) => unknown) | undefined> = { ...files }

/** Answers what the bridge in the pages can't do by itself. */
export function regisBridge({ ipc }: Pick<Shell, 'ipc'>, { requestKey }: Settings, logger: LoggerService) {
  ipc.on(bridgeMessages.log, (_, record: LogRecord) => logger.write(record))
  ipc.on(bridgeMessages.exception, (_, exception: unknown) => logger.capture(exception))

  const runFileOperation = (_: unknown, name: string, ...args: unknown[]) => {
    const operation = Object.hasOwn(fileOperations, name) ? fileOperations[name] : undefined
    if (!operation) throw new Error(`There is no file operation “${name}”.`)
    return operation(...args)
  }
  ipc.onSync(bridgeMessages.files, runFileOperation)
  ipc.handle(bridgeMessages.files, runFileOperation)

  ipc.onSync(bridgeMessages.ipRanges, () => getIpRange(networkInterfaces()))

  const encrypt = (_: unknown, text: string) => encryptRequestParams(text, requestKey)
  const decrypt = (_: unknown, aesKey: string, data: string) => decryptResponseData(aesKey, data)
  ipc.onSync(bridgeMessages.encrypt, encrypt)
  ipc.handle(bridgeMessages.encrypt, encrypt)
  ipc.onSync(bridgeMessages.decrypt, decrypt)
  ipc.handle(bridgeMessages.decrypt, decrypt)
}
