import type { Point, Size } from '../kernel/base/PositionInfo'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { EWidgetType } from '../kernel/constants/EWidgetType'
import type { Effect, ElementBehavior } from './elementEffects'
import { EFieldType, fieldType } from './fieldType'
import { ModelData, type FieldsOf } from './ModelData'

export type HorizontalAlignment = 'Left' | 'Center' | 'Right' | 'Stretch'
export type VerticalAlignment = 'Top' | 'Center' | 'Bottom' | 'Stretch'

/** Pins an element to the edges of its slide. An offset wins over an alignment. */
export interface ElementPositionExtension {
  _type: 'ElementPositionExtension'
  horizontalAlign?: HorizontalAlignment
  verticalAlign?: VerticalAlignment
  offsetX?: number
  offsetY?: number
  /** The slide size for which the position was last worked out. */
  slideSize?: Size & { _type: 'Size' }
}

export interface StoredPoint extends Point {
  _type: 'Point'
}

const { saveInfo, session } = EFieldType

class ElementState {
  @fieldType(saveInfo) static x: number
  @fieldType(saveInfo) static y: number
  @fieldType(saveInfo) static width: number
  @fieldType(saveInfo) static height: number
  @fieldType(saveInfo) static rotation = 0
  @fieldType(saveInfo) static transform: SaveRecord | undefined
  /** As stored; an empty text means none. */
  @fieldType(saveInfo) static hyperlink: string | undefined
  @fieldType(saveInfo) static hasMask: boolean | undefined
  /** Path data. When it isn't blank the element is clipped by it. */
  @fieldType(session) static maskClipPath = ''
  /** Path data from which the clip is built while `maskClipPath` is blank. */
  @fieldType(session) static originMaskClipPath: string[] | undefined
  @fieldType(saveInfo) static rotateOrigin: StoredPoint = { x: 0.5, y: 0.5, _type: 'Point' }
  @fieldType(saveInfo) static showRotateOrigin: boolean | undefined
  @fieldType(session) static thumbnail: string | undefined
  /** What no parser read; written back as it was. */
  @fieldType(saveInfo) static _unknownFields: SaveRecord | undefined
  @fieldType(saveInfo) static animations: SaveRecord[] = []
  @fieldType(saveInfo) static isLocked: boolean | undefined
  /** Animations hide and show the element while playing. */
  @fieldType(session) static isElementShow = true
  /** When it holds `effects`, they are drawn instead of the field of that name. */
  @fieldType(saveInfo) static style: SaveRecord | undefined
  @fieldType(saveInfo) static effects: Effect[] | undefined
  /** Record of an element that came from a presentation; written back as it was. */
  @fieldType(saveInfo) static pptElement: SaveRecord | undefined
  @fieldType(saveInfo) static elementBehavior: ElementBehavior | undefined
  @fieldType(saveInfo) static elementPositionExtension: ElementPositionExtension | undefined
  @fieldType(session) static ctrlRatioLocked = false
  @fieldType(session) static ctrlBorder = true
  /** Raised to have the views drawn again. */
  @fieldType(session) static forceUpdateCounter = 1
}

class ElementAttributes {
  @fieldType(session) static hasInitElementShow = false
  /** The id in the courseware file; the model's id is another one. */
  @fieldType(saveInfo) static id: string
  /** In play mode, dragging the element drags out a copy. */
  @fieldType(saveInfo) static canClone: boolean | undefined
  @fieldType(session) static isErased: boolean | undefined
  @fieldType(saveInfo) static _type: string
  @fieldType(session) static ctrlToTop = true
  @fieldType(session) static ctrlCanClone = true
  @fieldType(session) static ctrlCopy = true
  @fieldType(session) static ctrlCut = true
  @fieldType(session) static ctrlDelete = true
  @fieldType(session) static ctrlForeground = false
  @fieldType(session) static ctrlBackground = false
  @fieldType(session) static ctrlPinch = true
  @fieldType(session) static ctrlRotate = false
  @fieldType(session) static ctrlCanAddElementMask = true
  @fieldType(session) static ctrlElementHyperlink = true
  @fieldType(session) static ctrlEdgeResize = true
  @fieldType(session) static widgetType: EWidgetType | undefined
  static canGroup = true
  /** Reacts to the pointer and can be selected. */
  @fieldType(session) static isCanInteractive = true
  /** Its slide gets a background of its own. */
  @fieldType(saveInfo) static _isSpecialElement = false
  /** With `customCursor` the element's box lets pointer events through. */
  @fieldType(session) static elementConfig = { customCursor: false }
  /** Position to go back to after a motion path. */
  @fieldType(session) static originX: number | undefined
  @fieldType(session) static originY: number | undefined
  /** The size that the content was made for. */
  @fieldType(session) static originWidth = 0
  @fieldType(session) static originHeight = 0
  /** Offset of the drawn content from the box. */
  @fieldType(session) static offsetX = 0
  @fieldType(session) static offsetY = 0
  @fieldType(session) static ctrlLock = true
  @fieldType(session) static isPageLevelElement = false
}

export type ElementFields = FieldsOf<typeof ElementState> & FieldsOf<typeof ElementAttributes>

/**
 * The fields that all elements have. An element type derives its own store and declares what it adds or starts
 * otherwise: `class TextData extends ElementData<FieldsOf<typeof TextState>>`.
 */
export class ElementData<OwnFields extends object = object> extends ModelData<ElementFields & OwnFields> {
  static StateField: object = ElementState
  static AttributeField: object = ElementAttributes
}
