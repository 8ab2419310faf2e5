/*
 * Shows an element as a link card scaled to the element's current size, and tells the stage when
 * the card's page enters or leaves full screen.
 */
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { ElementModel } from '../../model/ElementModel'
import { LinkCard, type LinkCardProps } from '../../ui/tool-window/LinkCard'

/**
 * The card works these out itself, so callers can't pass them.
 */
type OwnProps = 'originWidth' | 'originHeight' | 'xScale' | 'yScale' | 'isEditMode' | 'toggleFullScreen'

/** The card of an element, at the element's size. While playing, its page takes the whole window. */
export function WebCard({ model, ...card }: Omit<LinkCardProps, OwnProps> & { model: ElementModel }) {
  const stageService = useService(IStageService)
  const isEditMode = useService(IConfigService).isEditMode()
  const { width, height, originWidth, originHeight } = model.data.getSome([
    'width',
    'height',
    'originWidth',
    'originHeight',
  ])
  const toggleFullScreen = (isFullScreen: boolean) => {
    // The display button is shown exactly when the page isn't in full screen.
    stageService.setShowDisplayBtn({ isShow: !isFullScreen })
    stageService.emitElementFullscreenChange(isFullScreen)
  }
  // A card laid out 422 wide on an element 211 wide gets a scale of 0.5. Without a layout size the
  // scale is 1, which also avoids dividing by zero.
  return (
    <LinkCard
      {...card}
      {...{ originWidth, originHeight, isEditMode, toggleFullScreen }}
      xScale={originWidth ? width / originWidth : 1}
      yScale={originHeight ? height / originHeight : 1}
    />
  )
}
