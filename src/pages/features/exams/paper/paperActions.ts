/*
 * Opens, renames and deletes stored papers through the gateway. Opening fills the editor's store,
 * whereas renaming and deleting act on the list in startExamsCacheStorage. A new name or a removal
 * shows there only after the request has succeeded, and failures end in a message.
 */
import { GatewayClient } from '@pages/gateway'
import { showMessage } from '@pages/ui-kit'
import { startExamsCacheStorage } from '../run/startExamsCacheStorage'
import type { ExamPaper, StoredQuestion } from './examQuestion'
import { examQuestionStore } from './examQuestionStore'
import { toOptionTextAnswers } from './toOptionTextAnswers'

const paperPath = '/quendal-gateway/teaching/exam/v1/paper'

interface StoredPaper {
  paperUid: string
  paperName: string
  questionDtos?: StoredQuestion[]
}

/**
 * Shared by all calls: while one paper loads, requests to open another are dropped, not queued.
 */
let isOpening = false

/** Opens a stored paper in the editor. */
export async function editAndPreview(uid: string) {
  if (isOpening) return
  isOpening = true
  try {
    const { paperName, paperUid, questionDtos } = await GatewayClient.get<StoredPaper>(`${paperPath}/${uid}`)
    // The teacher has left the list, and may be writing another paper, which shares the editor.
    if (!startExamsCacheStorage.get().settingsModalVisible) return
    examQuestionStore.set({
      examsBaseInfo: { title: paperName, paperUid, questions: toOptionTextAnswers(questionDtos) },
      editAndPreviewModalVisible: true,
    })
  } catch {
    showMessage({ msg: '预览失败', type: 'error' })
  } finally {
    // Also runs after the early return and after a failure; otherwise no paper could be opened
    // again.
    isOpening = false
  }
}

/**
 * Patches the entry in the list without loading it again; a paper no longer listed is left out.
 */
function changePaper(paperUid: string, change: Partial<ExamPaper>) {
  startExamsCacheStorage.set(({ resources }) => {
    const paper = resources.find((one) => one.paperUid === paperUid)
    if (paper) Object.assign(paper, change)
  })
}

export const enableRename = ({ paperUid }: ExamPaper) => changePaper(paperUid, { edit: true })

export async function updateExamsPaperName({ paperUid }: ExamPaper, typedName: string) {
  const paperName = typedName.trim()
  try {
    await GatewayClient.put(paperPath, { paperName, paperUid })
    changePaper(paperUid, { paperName, edit: false })
    showMessage({ msg: '重命名成功', type: 'success' })
  } catch {
    // The typed name was not put in the list yet, so ending the edit shows the old one again.
    changePaper(paperUid, { edit: false })
    showMessage({ msg: '重命名失败' })
  }
}

/** The cloud has deleted the paper, or keeps an edited one in its place under another uid. */
export function forgetPaper(paperUid: string) {
  startExamsCacheStorage.get().refreshResource()
  startExamsCacheStorage.set(({ examsFormInfo }) => {
    // The form must not go on pointing to a uid that no longer exists; one with another paper
    // keeps its choice.
    if (examsFormInfo?.paperUid === paperUid) examsFormInfo.paperUid = null
  })
}

export async function deletePaper(paperUid: string) {
  try {
    await GatewayClient.delete(`${paperPath}/${paperUid}`, { paperUid })
    forgetPaper(paperUid)
    showMessage({ msg: '删除成功', type: 'success' })
  } catch {
    showMessage({ msg: '删除失败', type: 'error' })
  }
}
