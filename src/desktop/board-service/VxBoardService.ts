import type { Served } from '@shared/channels/channelContract'
import {
  type BoardId,
  type BoardPen,
  type BoardType,
  type OpenBoardOptions,
  vxBoardChannel,
  type VxBoardCommands,
} from '@shared/channels/vxBoard'
import type { Logger } from '@shared/logger'
import type { Settings } from '@shared/settings'
import type { Shell } from '@shell/types'
import { join } from 'node:path'
import { serveChannel } from '../channels'
import { injectLogger } from '../logging'
import { injectSettings } from '../startup/desktopSettings'
import { injectShell } from '../startup/desktopShell'
import { DrawBoardServer } from './DrawBoardServer'
import type { VxLocalHttp } from './requestBoard'
import { retry } from './retry'

/** Blackboard and desktop annotation on Windows, drawn by a program of their own. */
@injectShell
@injectSettings
@injectLogger
export class VxBoardService implements Served<VxBoardCommands> {
  private readonly server: DrawBoardServer

  constructor(
    private readonly shell: Pick<Shell, 'screen'>,
    { companionFolder }: Pick<Settings, 'companionFolder'>,
    private readonly logger: Logger,
    platform: string = process.platform,
  ) {
    this.server = new DrawBoardServer(logger)
    serveChannel(vxBoardChannel, this)
    if (platform === 'win32') void this.server.start(join(companionFolder, 'vxService/BoardService.exe'))
  }

  async open(options: OpenBoardOptions) {
    const { id, boardType, background, mode = 'pen' } = options
    const { penColor = '#fff', penWeight = 12, ocr = true, topmost = false } = options
    const config = { background, penColor, penThickness: penWeight, id, useInkRecognization: ocr, topmost }
    try {
      // The program may only just have started.
      await retry(() => this.server.request('PostSetinitconfigById', config), 5, 100)
    } catch (error) {
      this.logger.info('base PostSetinitconfigById error ', error)
    }
    const shown = await this.show({ id, boardType })
    await this.switchMode({ id, mode })
    return shown
  }

  show({ id, boardType }: { id: BoardId; boardType: BoardType }): Promise<{ windowHandle?: number } | undefined> {
    const { x, y, width, height } = this.shell.screen.toPhysical(this.shell.screen.primary().bounds)
    return this.tell('PostShowboardById', { x, y, width, height, id, type: boardType })
  }

  async hide({ id }: { id: BoardId }) {
    await this.tell('GetHideboardById', { id })
  }

  async close({ id }: { id: BoardId }) {
    await this.tell('GetCloseboardById', { id })
  }

  async switchMode({ id, mode }: { id: BoardId; mode: string }) {
    await this.tell('PostSwitchmodeById', { mode, id })
  }

  async changePage({ id, pageNum }: { id: BoardId; pageNum: number }) {
    await this.tell('PostGotoslideById', { pageNum, id }, 'VxBoardHelper')
  }

  async undo({ id }: { id: BoardId }) {
    await this.tell('GetUndoById', { id })
  }

  async updatePenConfig({ id, penColor, penWeight, ocr }: BoardPen & { id: BoardId }) {
    await this.tell('PostSetconfigById', { id, penColor, penThickness: penWeight, useInkRecognization: ocr })
  }

  async clear({ id }: { id: BoardId }) {
    await this.tell('GetClearById', { id })
  }

  /** Boards are a help, never a reason for a page to stop: what fails is only logged. */
  private async tell(request: VxLocalHttp, params: Record<string, unknown>, helper = 'base') {
    try {
      return await this.server.request(request, params)
    } catch (error) {
      this.logger.info(`${helper} ${request} error `, params, error)
    }
  }
}
