import { message as toast } from 'antd'
import type { SyntheticEvent } from 'react'
import type { AssetKey } from '../../assets/AssetKey'
import { insertElements } from '../../editing/slide/insertElements'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { ILogService } from '../../kernel/ids/ILogService'
import { mervikReporter } from '../../kernel/monitor/mervikReporter'
import { openIframeModal } from '../../ui/tool-window/openIframeModal'
import { toolPageUrl } from '../../ui/tool-window/toolPageUrl'

/** A page of the web on which the teacher picks or makes what a card then stands for. */
export interface CardTool {
  title: string
  iconUrl: AssetKey
  wrapperId: string
  path: string
  /** Counts how often the tool is opened here, and not by a host. */
  event?: string
  /** The page posts its result under this name. */
  messageName: string
  createCard(result: SaveRecord): Promise<SaveRecord>
  onPageLoad?(event: SyntheticEvent<HTMLIFrameElement>): void
}

/** The window closes when the card is on the slide. When it can't be made, the teacher may try again. */
export function openCardTool(tool: CardTool, hidePopup?: () => void) {
  const { title, iconUrl, wrapperId, path, event, messageName, createCard, onPageLoad } = tool
  if (event) mervikReporter.report(event)
  const { closeModal } = openIframeModal({
    title,
    iconUrl,
    wrapperId,
    velloraxUrl: toolPageUrl(path),
    beforeRender: hidePopup,
    iframeOnLoad: onPageLoad,
    onMessage: { path: `data.${messageName}`, getMessageData: insert },
  })

  async function insert(result: unknown) {
    if (!result) return
    try {
      const card = await createCard(result as SaveRecord)
      insertElements(card)
      closeModal()
    } catch (error) {
      orvuDepsContainer.get(ILogService).error(`The result of ${path} could not be inserted.`, error)
      void toast.error(`${title}插入失败，请稍后重试`)
    }
  }
}
