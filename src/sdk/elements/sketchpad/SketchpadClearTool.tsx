import { FontIcon } from '../../icons/FontIcon'
import { useService } from '../../kernel/di/useService'
import { IEventService } from '../../kernel/ids/IEventService'
import { ISketchpadService } from '../../kernel/ids/ISketchpadService'
import { StageToolButton } from '../../play/stage-tool/StageToolButton'

/** Wipes the slide at one click, where there is no eraser. */
export function SketchpadClearTool() {
  const sketchpadService = useService(ISketchpadService)
  const eventService = useService(IEventService)
  const clear = () => {
    if (sketchpadService.getIsDrawing()) return
    sketchpadService.clearAll()
    eventService.emit('stage.clear')
  }
  return <StageToolButton id="clean" icon={<FontIcon name="clean" />} title="清除" onClick={clear} />
}
