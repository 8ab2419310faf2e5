import { message as toast } from 'antd'
import { orvuDepsContainer } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import { ILogService } from '../../kernel/ids/ILogService'
import { openIframeModal } from '../../ui/tool-window/openIframeModal'
import { readMessage } from '../../ui/tool-window/toolPageMessages'
import type { PhysicalGraphModel } from './PhysicalGraphModel'
import type { PhysicalGraphAddresses } from './physicalGraphPicture'

const textOrNothing = (value: unknown) => (typeof value === 'string' ? value : undefined)

/** The addresses in a message that hands over a finished diagram. */
function editedGraph(data: unknown): PhysicalGraphAddresses | undefined {
  const message = readMessage(data)
  if (message?.name !== 'InsertPhysicalGraphElement' || !Array.isArray(message.params)) return undefined
  const { EditUrl, DisplayUrl, thumbUrl } = readMessage(message.params[0]) ?? {}
  if (typeof thumbUrl !== 'string') return undefined
  return { editUrl: textOrNothing(EditUrl), displayUrl: textOrNothing(DisplayUrl), thumbUrl }
}

/** Opens the diagram in the web editor. */
export function openPhysicalGraphEditor({ data, ctrlElement }: PhysicalGraphModel) {
  openPhysicalGraphPage(data.get('editUrl') ?? '', (graph) => ctrlElement.replaceData(graph))
}

/** The page hands the diagram over when the teacher is done, and closes as soon as the diagram is taken. */
export function openPhysicalGraphPage(
  velloraxUrl: string,
  takeGraph: (graph: PhysicalGraphAddresses) => Promise<unknown>,
) {
  const title = orvuDepsContainer.get(II18ner).formatMessage('PhysicalGraph:physicalGraph')
  const { closeModal } = openIframeModal({
    title,
    iconUrl: 'orvu_images_third-tool_ic_iframe_physical_graph',
    velloraxUrl,
    wrapperId: 'orvu_physicalGraph_id',
    feedBack: { origin: '物理线图', customTitle: '【物理线图】反馈', placeholder: '【物理线图】反馈：' },
    exitConfirmText: '关闭后将不保存对画布的修改，确认要要关闭吗？',
    onMessage: { isRaw: true, getMessageData: takeOver },
  })

  async function takeOver(message: unknown) {
    const graph = editedGraph(message)
    if (!graph) return
    try {
      await takeGraph(graph)
      closeModal(true)
    } catch (error) {
      // The editor stays open with the diagram in it.
      orvuDepsContainer.get(ILogService).error('The picture of the diagram could not be fetched.', error)
      void toast.error(`${title}插入失败，请稍后重试`)
    }
  }
}
