import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { Command } from '../../../kernel/ids/ICommandService'
import { IEditPictureService } from '../../../kernel/ids/IEditPictureService'
import { ILogService } from '../../../kernel/ids/ILogService'
import { ISketchpadService } from '../../../kernel/ids/ISketchpadService'
import { IStageToolService, type StagePlayMode } from '../../../kernel/ids/IStageToolService'

type PlayMode = `${StagePlayMode}`

/** Changes between courseware, one picture and the grid of pictures, strictly one after another. */
export class UpdatePlayModeCommand implements Command {
  private updateQueue: PlayMode[] = []
  private isExecuting = false

  execute(playMode: PlayMode) {
    this.updateQueue.push(playMode)
    if (!this.isExecuting) void this.workOff()
  }

  private async workOff() {
    this.isExecuting = true
    while (this.updateQueue.length > 0) {
      try {
        await this.change(this.updateQueue.shift()!)
      } catch (error) {
        orvuDepsContainer.get(ILogService).error('update play mode error: ', error)
      }
    }
    this.isExecuting = false
  }

  private async change(playMode: PlayMode) {
    // The grid shows the pictures with the teacher's ink.
    if (playMode === 'gridPicture') {
      const slideId = serviceAccessor.stageService.getCurrSlideId()
      const ink = await orvuDepsContainer.get(ISketchpadService).extractPainting()
      orvuDepsContainer.get(IEditPictureService).setSketchpads(slideId, ink)
    }
    orvuDepsContainer.get(IStageToolService).updateStagePlayMode(playMode)
  }
}
