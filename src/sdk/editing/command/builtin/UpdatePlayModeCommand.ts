import { orvuDepsContainer } from '../../../kernel/di/container'
import type { Command } from '../../../kernel/ids/ICommandService'
import { ILogService } from '../../../kernel/ids/ILogService'
import { IStageToolService, type StagePlayMode } from '../../../kernel/ids/IStageToolService'
import { keepInk } from '../keepInk'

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
    if (playMode === 'gridPicture') await keepInk()
    orvuDepsContainer.get(IStageToolService).updateStagePlayMode(playMode)
  }
}
