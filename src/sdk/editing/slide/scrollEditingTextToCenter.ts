import type { IStageService } from '../../kernel/ids/IStageService'

/** Brings the text box that is being edited to the middle of the stage, as far as the stage scrolls. */
export function scrollEditingTextToCenter(textArea: HTMLElement, stageService: IStageService) {
  const stage = stageService.getStageRef()
  if (!stage) return
  const text = textArea.getBoundingClientRect()
  const view = stage.getBoundingClientRect()
  const scrolled = stageService.getSlideScrollOffset()
  stageService.setSlideScrollOffset({
    x: scrolled.x + text.x + text.width / 2 - (view.x + view.width / 2),
    y: scrolled.y + text.y + text.height / 2 - (view.y + view.height / 2),
  })
}
