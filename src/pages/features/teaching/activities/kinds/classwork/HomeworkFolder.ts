import { sum } from 'lodash-es'
import type { TeachingDevice } from '@pages/classroom'
import { uuid } from '@shared/registry'
import type { StudentMessage, StudentParams } from '@shared/studentMessages'
import type { ActivityTools } from '../../activityTools'
import { savedHomeworkName } from './savedHomeworkName'

type HandedInFile = StudentParams<'student.classWork.notifyReceiveClassWork'>['resources'][number]

/** No homework comes near this. It keeps a single device from filling the teacher's disk. */
const limit = { files: 1000, bytes: 20 * 1024 ** 3 }

/** Keeps a local folder like the students' own folders for homework, for as long as one collection runs. */
export class HomeworkFolder {
  /** The sizes of what each device has handed in, by file. A device that comes back to the class hands in again. */
  private readonly received = new Map<string, Map<string, number>>()
  private readonly tooEager = new Set<string>()

  constructor(
    private readonly tools: Pick<ActivityTools, 'accDownload' | 'paths' | 'logger'>,
    private readonly dirPath: string,
  ) {}

  follow({ method, params }: StudentMessage, device: TeachingDevice) {
    const paths = this.tools.paths()
    const toPath = (fileName: string) => paths.join(this.dirPath, savedHomeworkName(fileName, device))

    if (method === 'student.classWork.notifyReceiveClassWork') {
      for (const file of params.resources) if (this.mayTake(file, device)) this.download(file, device)
    } else if (method === 'student.classWork.notifyDeleteClassWork') {
      for (const { ip, fileName } of params.resources) if (ip && fileName) paths.deletePath(toPath(fileName))
    } else if (method === 'student.classWork.notifyRenameClassWork') {
      const { ip, oldName, newName } = params.resource
      if (ip && oldName && newName) paths.renamePath(toPath(oldName), toPath(newName))
    }
  }

  private mayTake({ fileCid, fileSize }: HandedInFile, { teachingDeviceUid }: TeachingDevice) {
    const files = this.received.get(teachingDeviceUid) ?? new Map<string, number>()
    this.received.set(teachingDeviceUid, files)
    if (files.has(fileCid)) return true
    if (files.size < limit.files && sum([...files.values()]) + fileSize <= limit.bytes) {
      files.set(fileCid, fileSize)
      return true
    }
    if (!this.tooEager.has(teachingDeviceUid)) {
      this.tools.logger.error('[homework]', teachingDeviceUid, 'hands in too much; some of it is not taken')
    }
    this.tooEager.add(teachingDeviceUid)
    return false
  }

  private download({ fileCid, fileName, fileSize }: HandedInFile, device: TeachingDevice) {
    // Ids of the student's choice could be those of other transfers.
    const uid = uuid()
    const file = {
      taskUid: uid,
      transferUid: uid,
      uid,
      fileCid,
      name: savedHomeworkName(fileName, device),
      totalSize: fileSize,
      filePath: [this.dirPath],
      fileUrl: '',
    }
    this.tools.accDownload
      .downloadFile(file, true)
      .catch((error: unknown) => this.tools.logger.error('[homework]', fileCid, error))
  }
}
