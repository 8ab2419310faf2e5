import { nanoid } from 'nanoid'
import type { InkPaintType } from '../../elements/sketchpad/ink/inkRecords'
import type { Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { EFieldType, fieldType, freshDefault } from '../../model/fieldType'
import { ModelData, type FieldsOf } from '../../model/ModelData'
import { noUtilSlots } from './UtilSlotManager'

/** The theme of the whole board; new slides get its brush as their background. */
export interface ThemeForBoard {
  _type: 'Theme'
  themeId: number
  themeBrush: SaveRecord
}

const { saveInfo, session } = EFieldType

class StageState {
  @fieldType(session) static currSlideIndex = 0
  /** The stage turns to this slide as soon as it has been read. */
  @fieldType(session) static awaitedSlideId: string | undefined
  /** Model ids in the order of the show. */
  @fieldType(saveInfo) static slides: string[] = []
  @fieldType(saveInfo) static slideWidth = 1280
  @fieldType(saveInfo) static slideHeight = 720
  /** In pixels. */
  static size: Size = { width: 0, height: 0 }
  static utilSlot = freshDefault(noUtilSlots)
  /** While it is on, neither the slide nor any slot is drawn. */
  @fieldType(session) static isBackgroundMode = false
  @fieldType(session) static isShowHiddenSlide = false
  @fieldType(saveInfo) static extensions: string[] = []
  /** Degrees by slide. */
  @fieldType(session) static slidesRotation: Record<string, number> = {}
  @fieldType(session) static slots: string[] = []
  /** How the pen writes, where it isn't the usual one. */
  @fieldType(session) static sketchpad: { paintType?: InkPaintType } | undefined
  @fieldType(saveInfo) static themeForBoard: ThemeForBoard | undefined
}

class StageAttributes {
  static stageRefId = freshDefault(nanoid)
  @fieldType(session) static crossSlideRefId = freshDefault(nanoid)
  @fieldType(session) static slideContainerRefId = freshDefault(nanoid)
  @fieldType(session) static enableShortcuts = true
  @fieldType(session) static id: string
  @fieldType(saveInfo) static _type: string | undefined
  /** What no parser read of the board; written back as it was. */
  @fieldType(saveInfo) static _unknownFields: SaveRecord | undefined
}

export class StageData extends ModelData<FieldsOf<typeof StageState> & FieldsOf<typeof StageAttributes>> {
  static StateField: object = StageState
  static AttributeField: object = StageAttributes
}
