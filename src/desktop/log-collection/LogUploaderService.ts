import type { Served } from '@shared/channels/channelContract'
import { logUploaderChannel, type LogUploaderCommands } from '@shared/channels/logUploader'
import type { Logger } from '@shared/logger'
import type { Shell } from '@shell/types'
import { nanoid } from 'nanoid'
import { join } from 'node:path'
import { serveChannel } from '../channels'
import { injectIotService, type IotService } from '../iot'
import { injectLogger, type LoggerService } from '../logging'
import { injectShell } from '../startup/desktopShell'
import { type AccUploadService, injectAccUploadService, writeArchive } from '../transfers'
import { getLogFiles } from './logFiles'

const groupId = 'logger'
const zipName = 'upload_log.zip'
/** A collection that is still not done by then has got lost. */
const patienceMs = 180_000

/** Sends the logs of this machine to the cloud when the cloud asks for them. */
@injectIotService
@injectAccUploadService
@injectShell
@injectLogger
export class LogUploaderService implements Served<LogUploaderCommands> {
  private readonly logger: Logger
  private readonly userData: string
  private collection?: { taskUid: string; startedAt: number }
  private isListening = false

  constructor(
    private readonly iot: Pick<IotService, 'onPull' | 'push'>,
    private readonly uploads: Pick<AccUploadService, 'uploadFiles' | 'onUpdate' | 'listFinishRecords' | 'clearRecords'>,
    shell: Pick<Shell, 'app'>,
    logger: Pick<LoggerService, 'scope'>,
  ) {
    this.logger = logger.scope('loggerUploader')
    this.userData = shell.app.path('userData')
    serveChannel(logUploaderChannel, this)
    this.listen()
  }

  listen() {
    if (this.isListening) return
    this.isListening = true
    this.iot.onPull('thing.service.reqCollectLog', () => void this.upload())
    this.uploads.onUpdate((change) => {
      if (change === 'update') this.reportFinished()
    })
  }

  /** One at a time; what is asked for meanwhile is dropped. */
  async upload() {
    const now = Date.now()
    if (this.collection && now - this.collection.startedAt <= patienceMs) return
    const collection = { taskUid: nanoid(), startedAt: now }
    this.collection = collection
    try {
      const zipPath = join(this.userData, 'logs', zipName)
      await writeArchive(zipPath, await getLogFiles(this.userData))
      await this.uploads.uploadFiles({
        taskUid: collection.taskUid,
        groupId,
        files: [
          { transferUid: nanoid(), filePath: zipPath, totalSize: 0, name: zipName, parentUid: '', storageUid: '' },
        ],
      })
    } catch (error) {
      this.logger.error('the logs could not be sent', error)
      if (this.collection === collection) this.collection = undefined
    }
  }

  private reportFinished() {
    const record = this.uploads.listFinishRecords(groupId).find(({ taskUid }) => taskUid === this.collection?.taskUid)
    if (!record) return
    this.collection = undefined
    this.iot
      .push('thing.event.respCollectLog.post', { fileKey: record.files[0].fileKey })
      // The cloud asks again when it misses the logs.
      .catch((error) => this.logger.error('the sent logs could not be announced', error))
    this.uploads.clearRecords(groupId)
  }
}
