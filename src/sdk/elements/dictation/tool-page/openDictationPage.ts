import { orvuDepsContainer } from '../../../kernel/di/container'
import { II18ner } from '../../../kernel/ids/II18ner'
import { ILogService } from '../../../kernel/ids/ILogService'
import { openIframeModal, type FeedbackSource } from '../../../ui/tool-window/openIframeModal'
import { readMessage } from '../../../ui/tool-window/toolPageMessages'
import { toolPageUrl } from '../../../ui/tool-window/toolPageUrl'
import { dictationNetworkErrorModal } from '../dictationNetworkErrorModal'
import type { DictationContent } from '../records/dictationRecords'
import { toCardContent, type DictationPageData } from './dictationPageData'
import { downloadReading, downloadReadings, type FetchReading } from './downloadReadings'

const WINDOW_ID = 'orvu_dictation_id'

export const dictationPageUrl = (query = '') => toolPageUrl(`/extend/dictationVChinese${query}`)

export const dictationFeedback: FeedbackSource = {
  origin: '听写',
  customTitle: '【听写】反馈',
  placeholder: '【听写】反馈：',
}

/** What the teacher has put together on the page, with all readings at hand. */
export interface PickedDictation {
  content: DictationContent
  isEnglish: boolean
  unitTitles: string[]
}

interface DictationPage {
  query?: string
  feedBack?: FeedbackSource
  /** What the page opens on, as soon as it listens. */
  createGreeting?(): object
  fetchReading?: FetchReading
  onPick(dictations: PickedDictation[]): unknown
}

/** Shows the page on which teachers pick the words of a dictation. It closes when they have, or cancel the download. */
export function openDictationPage({ query, feedBack, createGreeting, fetchReading, onPick }: DictationPage) {
  const velloraxUrl = dictationPageUrl(query)
  const { closeModal } = openIframeModal({
    title: orvuDepsContainer.get(II18ner).formatMessage('dictation:title'),
    iconUrl: 'orvu_images_dictation_listen-16',
    velloraxUrl,
    wrapperId: WINDOW_ID,
    feedBack,
    onMessage: { isRaw: true, getMessageData: receive },
  })

  function receive(data: unknown) {
    const message = readMessage(data)
    if (message?.name === 'BrowserLoaded' && createGreeting) greet(createGreeting())
    return message?.name === 'InsertDictations' ? pick(message.params as string[]) : undefined
  }

  function greet(greeting: object) {
    const frame = document.getElementById(`${WINDOW_ID}-iframe`) as HTMLIFrameElement | null
    frame?.contentWindow?.postMessage(JSON.stringify(greeting), new URL(velloraxUrl, location.href).origin)
  }

  async function pick(params: string[]) {
    const picked = await fetchDictations(
      params.map((text): DictationPageData => JSON.parse(text)),
      fetchReading,
    )
    if (picked === 'failed') return
    if (picked) await onPick(picked)
    closeModal(true)
  }
}

/** Nothing when the teacher cancels the download. */
export async function fetchDictations(dictations: DictationPageData[], fetchReading = downloadReading) {
  try {
    const resources = await downloadReadings(dictations, fetchReading)
    return (
      resources &&
      dictations.map((dictation): PickedDictation => ({
        content: toCardContent(dictation, (word) => resources.get(word)!),
        isEnglish: dictation.language === 'english',
        unitTitles: dictation.units.map(({ title }) => title),
      }))
    )
  } catch (error) {
    // The page stays open with its words, so the teacher can try again.
    orvuDepsContainer.get(ILogService).warn('The readings of a dictation could not be fetched.', error)
    dictationNetworkErrorModal.showNetworkError()
    return 'failed'
  }
}
