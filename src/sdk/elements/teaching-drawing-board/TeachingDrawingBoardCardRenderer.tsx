import { useService } from '../../kernel/di/useService'
import { II18ner } from '../../kernel/ids/II18ner'
import { WebCard } from '../web-card/WebCard'
import type { DrawingBoard, TeachingDrawingBoardCardModel } from './TeachingDrawingBoardCardModel'
import { drawingBoardPage } from './teachingDrawingBoardCardStageTool'

export function TeachingDrawingBoardCardRenderer({ model }: { model: TeachingDrawingBoardCardModel }) {
  const i18n = useService(II18ner)
  const { title, thumbUri, editUrl, displayUrl } = model.data.getSome(['title', 'thumbUri', 'editUrl', 'displayUrl'])
  return (
    <WebCard
      model={model}
      id={drawingBoardPage.wrapperId}
      title={title}
      description={i18n.formatMessage('teachingDrawingBoardCard:open_online_board')}
      editUrl={editUrl}
      playUrl={displayUrl}
      thumb={thumbUri}
      iconUrl={drawingBoardPage.iconUrl}
      onEditModalMessage={{
        path: `data.${drawingBoardPage.messageName}`,
        getMessageData(board, closeModal) {
          if (!board) return
          model.ctrlElement.replaceData(board as DrawingBoard)
          closeModal()
        },
      }}
    />
  )
}
