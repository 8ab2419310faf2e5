import { nanoid } from 'nanoid'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { EFieldType, fieldType, freshDefault } from '../../model/fieldType'
import { ModelData, type FieldsOf } from '../../model/ModelData'
import { noUtilSlots } from '../stage/UtilSlotManager'

export interface ThemeForSlide {
  _type: 'Theme'
  /** -1 for none. */
  themeId: number
}

/** A brush record; `_type` tells which kind. */
export type Background = SaveRecord

/** The width in pixels at which a slide is drawn at zoom 1. */
export const ZOOM_BASE_WIDTH = 900

const { saveInfo, session } = EFieldType

class SlideState {
  /** Model ids from the lowest to the topmost. */
  @fieldType(saveInfo) static elements: string[]
  /** Model ids of elements that are drawn but not seen. */
  @fieldType(session) static hiddenElements: string[] = []
  @fieldType(saveInfo) static width = 1280
  @fieldType(saveInfo) static height = 720
  /** Of the page transition, in ticks of 100 ns. */
  @fieldType(saveInfo) static duration: number | undefined
  /** Empty for no transition. */
  @fieldType(saveInfo) static transitionKey = ''
  @fieldType(saveInfo) static background: Background = { _type: 'ColorBrush', color: 'rgba(255,255,255,1)' }
  @fieldType(saveInfo) static extensions: string[] = []
  /** Pixels for each slide unit. */
  @fieldType(session) static scaleRatio = ZOOM_BASE_WIDTH / 1280
  /** Raised to have the views drawn again. */
  @fieldType(session) static forceUpdateCounter = 1
  /** A rich text with the type "Note". */
  @fieldType(saveInfo) static slideNote: SaveRecord | undefined
  @fieldType(session) static slots: string[] = []
  @fieldType(saveInfo) static animationOrders: string[] | undefined
  @fieldType(saveInfo) static slideName: string | undefined
  @fieldType(saveInfo) static themeForSlide: ThemeForSlide | undefined
  static utilSlot = freshDefault(noUtilSlots)
}

class SlideAttributes {
  /** The id in the courseware file; the model's id is another one. */
  @fieldType(saveInfo) static id: string
  @fieldType(saveInfo) static _type: string | undefined
  /** The slide keeps its size when the board's changes. */
  @fieldType(saveInfo) static keepIndependentSize: boolean | undefined
  /** Elements that no parser could read; written back as they were. */
  @fieldType(saveInfo) static _unknownElements: SaveRecord[] | undefined
  @fieldType(saveInfo) static _unknownFields: SaveRecord | undefined
  /** Themes leave the background alone. */
  @fieldType(saveInfo) static _isBackgroundAlone = false
  /** Its file is missing or can't be read. */
  @fieldType(saveInfo) static _isUnread: boolean | undefined
  /** Place of the slide's box in the page, in pixels, once the view has reported it. */
  @fieldType(session) static offsetX: number | undefined
  @fieldType(session) static offsetY: number | undefined
  /** Under this key the view registers its box. */
  static slideRefId = freshDefault(nanoid)
}

export class SlideData extends ModelData<FieldsOf<typeof SlideState> & FieldsOf<typeof SlideAttributes>> {
  static StateField: object = SlideState
  static AttributeField: object = SlideAttributes
}
