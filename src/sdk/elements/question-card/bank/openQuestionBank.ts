import { message as toast } from 'antd'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { ILogService } from '../../../kernel/ids/ILogService'
import { downloadProgress } from '../../../ui/tool-window/downloadProgress'
import { openIframeModal } from '../../../ui/tool-window/openIframeModal'
import { readMessage } from '../../../ui/tool-window/toolPageMessages'
import { extensionPageUrl } from '../../../ui/tool-window/toolPageUrl'
import { insertQuestions, type BankQuestion } from './insertQuestions'

export const questionBankUrl = () => extensionPageUrl('/extensions/question-bank')

export const questionBankTitle = '题库'

/** Shows the question bank. What the teacher picks there comes onto the slide as cards. */
export function openQuestionBank() {
  const { closeModal } = openIframeModal({
    title: questionBankTitle,
    iconUrl: 'orvu_images_questionCard_questionBank',
    wrapperId: 'orvu_questionBank_id',
    velloraxUrl: questionBankUrl(),
    feedBack: { origin: questionBankTitle, customTitle: '【题库】反馈', placeholder: '【题库】反馈：' },
    onMessage: { isRaw: true, getMessageData: receive },
  })

  async function receive(data: unknown) {
    const message = typeof data === 'string' ? readMessage(data) : undefined
    if (message?.name !== 'InsertQuestionsAsync') return
    downloadProgress.show('正在插入试题...')
    try {
      if (message.params) {
        const [{ questions }] = message.params as [{ questions: BankQuestion[] }]
        await insertQuestions(questions)
        closeModal(true)
      }
    } catch (error) {
      // The bank stays open, so the teacher can try again.
      orvuDepsContainer.get(ILogService).error('The questions could not be inserted.', error)
      void toast.error('试题插入失败，请稍后重试')
    }
    downloadProgress.closeSoon()
  }
}
