import { omit } from 'lodash-es'
import { ContextMenuMergeStrategy, type ContextMenuConfiguration } from '../../editing/context-menu/ContextMenu'
import { orvuDepsContainer } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { ILogService } from '../../kernel/ids/ILogService'
import { FileDownload } from '../../kernel/utils/FileDownload'
import { formatTime } from '../../kernel/utils/formatTime'
import type { ModelInit } from '../../model/BaseModel'
import type { ElementEditableProperty } from '../../model/CtrlElement'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { HttpUri, Link } from '../../save-info/links/links'
import type { TimeSpan } from '../../save-info/values/TimeSpanParser'
import { CtrlMedia, type PlaybackPosition } from '../media/CtrlMedia'

const { saveInfo, session } = EFieldType

class VideoState {
  @fieldType(saveInfo) static source: Link
  /** Whole seconds, ascending. */
  @fieldType(saveInfo) static playPoints: TimeSpan[] | undefined
  /** False takes the full-screen button away. */
  @fieldType(session) static fullscreen: boolean | undefined
  @fieldType(session) static ctrlRatioLocked = true
}

class VideoAttributes {
  @fieldType(saveInfo) static mediaName: string | undefined
  /** Seconds, like `currentTime`. */
  @fieldType(saveInfo) static duration: number | undefined
  @fieldType(session) static currentTime: number | undefined
  /** From 0 to 1, as last set by the user. The player starts at full volume all the same. */
  @fieldType(saveInfo) static volume: number | undefined
  @fieldType(session) static muted: boolean | undefined
  @fieldType(saveInfo) static naturalVideoRotation: number | undefined
  @fieldType(saveInfo) static naturalVideoWidth: number | undefined
  @fieldType(saveInfo) static naturalVideoHeight: number | undefined
  /** From the web, so there is no file to export. */
  @fieldType(session) static isOnline: boolean | undefined
  /** Address of the picture that shows before the first play. */
  @fieldType(session) static poster: string | undefined
  @fieldType(session) static canGroup = false
  @fieldType(session) static ctrlCanClone = false
  @fieldType(session) static ctrlCanAddElementMask = false
  @fieldType(session) static ctrlEdgeResize = false
}

class VideoData extends ElementData<FieldsOf<typeof VideoState> & FieldsOf<typeof VideoAttributes>> {
  static StateField: object = VideoState
  static AttributeField: object = VideoAttributes
}

export interface VideoEditableProperty extends ElementEditableProperty {
  mediaName?: string
  isOnline?: boolean
}

const LEAST_SIDE = 100

/** Enlarges the given sides together until the smaller one is long enough for the controls. */
function atLeastUsable({ width, height }: Pick<ElementEditableProperty, 'width' | 'height'>) {
  const shortest = Math.min(width || Infinity, height || Infinity)
  const factor = Math.max(1, LEAST_SIDE / shortest)
  return { ...(width && { width: width * factor }), ...(height && { height: height * factor }) }
}

export class VideoController extends CtrlMedia<VideoData> {
  getContextMenuConfiguration(): ContextMenuConfiguration {
    return {
      mergeStrategy: ContextMenuMergeStrategy.merge,
      contextMenu: [
        {
          key: 'export_video',
          groupOrder: 200,
          label: 'video:menu_export_video',
          shouldShow: () => serviceAccessor.selectionService.getSelectedElementIds().length === 1,
          shouldDisable: () => this.data.get('isOnline') === true,
          onClick: () => this.exportFile(),
        },
      ],
    }
  }

  getEditableProperty(): VideoEditableProperty {
    return {
      ...omit(super.getEditableProperty(), 'ctrlRatioLocked'),
      ...this.data.getSome(['mediaName', 'isOnline']),
    }
  }

  setEditableProperty({ width, height, ...properties }: VideoEditableProperty) {
    return super.setEditableProperty({ ...properties, ...atLeastUsable({ width, height }) })
  }

  /** Before the video is loaded, only the place where it will start changes. */
  async play(position: PlaybackPosition) {
    const isLoaded = Boolean(this.player?.duration)
    this.setPosition(position, !isLoaded)
    if (isLoaded) await super.play()
  }

  pause(position: PlaybackPosition) {
    super.pause()
    this.setPosition(position)
  }

  private setPosition({ progress, duration = 0 }: PlaybackPosition, applyToPlayer = false) {
    if (this.player) this.setCurrentTime(duration * progress, applyToPlayer)
  }

  private async exportFile() {
    const { url, _extraInfo } = this.data.getIn('source') as HttpUri
    if (!url || this.data.get('isOnline')) return
    const fileName = formatTime(new Date(), 'yyyyMMddHHmmss') + (_extraInfo?.extension ?? '')
    try {
      await new FileDownload(url, { fileName, needDownload: true }).download()
    } catch (error) {
      orvuDepsContainer.get(ILogService).error(`The video ${url} was not exported.`, error)
    }
  }
}

export class VideoModel extends ElementModel<VideoData, VideoController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: VideoData })
    this.ctrlElement = new VideoController({ slideId: init.initData.slideId, data: this.data })
  }
}
