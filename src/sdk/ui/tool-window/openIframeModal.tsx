import { webAddress } from '@shared/judgeAddress'
import { get, isEqual } from 'lodash-es'
import type { SyntheticEvent } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import type { AssetKey } from '../../assets/AssetKey'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IStorageService } from '../../kernel/ids/IStorageService'
import { openWebPage } from '../../kernel/utils/openWebPage'
import { SdkThemeProvider } from '../SdkThemeProvider'
import { canCloseModal } from './canCloseModal'
import { focusStage } from './focusStage'
import { editStateOf, hyperlinkOf, readMessage } from './toolPageMessages'
import { ToolWindow, type ToolWindowLook } from './ToolWindow'

export interface FeedbackSource {
  /** Names the tool. */
  origin: string
  customTitle: string
  placeholder: string
}

export type ToolPageListener =
  /** Gets each message as it came, and the window follows whether the page holds edits. */
  | { isRaw: true; path?: undefined; getMessageData(data: unknown): unknown }
  /** Gets what lies at a path such as "data.InsertExperiment", or nothing. */
  | { isRaw?: false; path: string; getMessageData(payload: unknown): unknown }

export interface ToolWindowOptions extends ToolWindowLook {
  /** Address of the tool page. */
  velloraxUrl: string
  /** Id of the window's element. Also names its frame and the user's wish not to be asked again. */
  wrapperId: string
  iconUrl?: AssetKey
  feedBack?: FeedbackSource
  onMessage?: ToolPageListener
  exitConfirmText?: string
  iframeOnLoad?(event: SyntheticEvent<HTMLIFrameElement>): void
  beforeRender?(): void
  afterRender?(): void
  /** However the window was closed. */
  afterClose?(): void
}

export interface OpenToolWindow {
  /** Asks first when the page holds edits, unless forced. */
  closeModal(force?: boolean): void
}

/** Shows a tool page over the stage, until another courseware is opened. Meanwhile the stage's shortcuts rest. */
export function openIframeModal({
  velloraxUrl,
  wrapperId,
  iconUrl,
  feedBack,
  onMessage,
  exitConfirmText = '关闭后将清理自定义内容，确定要关闭吗？',
  iframeOnLoad,
  beforeRender,
  afterRender,
  afterClose,
  ...look
}: ToolWindowOptions): OpenToolWindow {
  const frameId = `${wrapperId}-iframe`
  const flagKey = `${wrapperId}_exit_confirm_disabled`
  const page = webAddress(velloraxUrl)
  const toolOrigin = page && new URL(page).origin
  let isEdited = false
  let isOpen = true
  /** Messages that are still being worked on. A double click in the page sends the same twice. */
  const inWork = new Set<unknown>()

  const holder = document.createElement('div')
  holder.id = wrapperId
  document.body.append(holder)
  const stageService = orvuDepsContainer.get(IStageService)
  stageService.disableShortcuts()
  // What the page hands over would come into the next courseware, so there is nothing to ask.
  const resetting = stageService.onReset(() => {
    canCloseModal.closeCanCloseModal()
    close()
  })
  beforeRender?.()

  const root = createRoot(holder)
  flushSync(() =>
    root.render(
      <SdkThemeProvider>
        <ToolWindow
          {...look}
          address={velloraxUrl}
          frameId={frameId}
          holder={holder}
          iconClass={iconUrl}
          onFrameLoad={iframeOnLoad}
          onFeedback={feedBack && (() => giveFeedback(feedBack))}
          onClose={() => closeModal()}
        />
      </SdkThemeProvider>,
    ),
  )
  if (onMessage) window.addEventListener('message', receive)
  afterRender?.()
  return { closeModal }

  function receive(event: MessageEvent) {
    const frame = holder.querySelector<HTMLIFrameElement>(`#${CSS.escape(frameId)}`)
    // Any window may post here; only this window's own tool page is listened to.
    if (!frame || event.source !== frame.contentWindow || event.origin !== toolOrigin) return
    const message = readMessage(event.data)
    if (!message) return
    const link = hyperlinkOf(message)
    if (link) openWebPage(link)

    if ([...inWork].some((one) => isEqual(one, message))) return
    const { isRaw, path, getMessageData } = onMessage!
    const work = getMessageData(isRaw ? event.data : get(event, path))
    if (work instanceof Promise) {
      inWork.add(message)
      void work.finally(() => inWork.delete(message))
    }
    if (!isRaw) return
    const editState = editStateOf(message)
    if (editState !== undefined) isEdited = editState && localStorage.getItem(flagKey) !== 'true'
  }

  function closeModal(force?: boolean) {
    if (!isOpen) return
    if (force !== true && isEdited) canCloseModal.showCanCloseModal(close, exitConfirmText, flagKey)
    else close()
  }

  function close() {
    isOpen = false
    resetting.dispose()
    stageService.enableShortcuts()
    window.removeEventListener('message', receive)
    afterClose?.()
    setTimeout(() => {
      root.unmount()
      holder.remove()
      focusStage()
    })
  }
}

/** Hosts that take feedback ask the user for it themselves. */
export function giveFeedback(source: FeedbackSource) {
  const { client_version, cid } = orvuDepsContainer.get(IStorageService).currentCourseware
  const createFeedBack = orvuDepsContainer.get(IConfigService).getInjectFunction('createFeedBack')
  createFeedBack?.({ ...source, client_version, coursewareId: cid })
}
