/*
 * Downloads a sample Word file into a folder the teacher chooses, after clearing the records of
 * the exams group. The steps run one after another, and a failure in any of them skips the rest
 * and ends in the same message.
 */
import { nanoid } from 'nanoid'
import { AccDownloadClient } from '@pages/channels'
import { chooseDownloadDir } from '@pages/features/cloud-files'
import { showMessage } from '@pages/ui-kit'
import type { ExamSample } from './teachingExamStore'

const groupId = 'exams'

/** Asks for a folder and puts the sample there. */
export async function downloadExamSample({ paperName, paperUrl }: ExamSample) {
  try {
    const folder = await chooseDownloadDir([{ name: paperName, ext: 'docx' }])
    await AccDownloadClient.clearRecords(groupId)
    await AccDownloadClient.downloadFile({
      taskUid: nanoid(),
      uid: nanoid(),
      transferUid: nanoid(),
      fileCid: '',
      fileUrl: paperUrl,
      filePath: [folder],
      name: paperName,
      totalSize: 0,
      groupId,
    })
  } catch {
    showMessage({ msg: '下载失败' })
  }
}
