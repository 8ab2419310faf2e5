import { ContextMenuMergeStrategy, type ContextMenuConfiguration } from '../../../editing/context-menu/ContextMenu'
import { lineLikeGeometryTypes } from '../../../editing/draw-layer/shapeParts'
import paper from '../../../kernel/base/paper'
import { getStrokeOutlinePath } from '../../../kernel/base/paperGeometry'
import type { PositionInfo, Rect, Size } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ILogService, LoggerName } from '../../../kernel/ids/ILogService'
import { flipPathHorizontal } from '../../../kernel/utils/paths'
import { generatePathString } from '../../../kernel/utils/rectangles'
import { colorBrushCreator } from '../../../model/brushes'
import type { ElementEditableProperty } from '../../../model/CtrlElement'
import { memoizeByFields } from '../../../model/memoizeByFields'
import type { ELineType } from '../../../save-info/values/enums'
import type { TextPropertyChange } from '../../../text-layer/formatting/TextEditableProperty'
import { brushColor } from '../../brushColor'
import {
  lineArrowHeads,
  lineDashPattern,
  lineEndsOf,
  linePointsFromAdjusts,
  scaledLineDash,
  type LinePoints,
} from '../geometry/lineGeometry'
import { scalePathToSize, withoutFillRule } from '../geometry/outlinePaths'
import { generatePresetPath } from '../geometry/presetPath'
import { elementTextPlace } from '../geometry/textLayout'
import { adjustGeneratorRegistry } from '../presets/adjustGeneratorRegistry'
import {
  type Adjust,
  type LineRecord,
  type ShapeBrush,
  type ShapeGeometry,
  type ShapeTextPlace,
} from '../records/ShapeRecord'
import { lineTypeOf, MIN_SHAPE_SIZE } from '../records/shapeTypes'
import { KeyPointEditor } from './KeyPointEditor'
import type { ShapeData } from './ShapeData'
import { ShapeTextController } from './ShapeTextController'

/** A shape as panels read and change it, with the formatting of its text. */
export interface ShapeEditableProperty extends ElementEditableProperty, TextPropertyChange {
  /** To be read only: the outline follows from the type, the size and the handles. */
  path?: string
  /** CSS colours. */
  fill?: string
  stroke?: string
  strokeWidth?: number
  shapeOpacity?: number
  geometryType?: string
  lineType?: ELineType | number
}

const transparentBrush = colorBrushCreator('rgba(0,0,0,0)')
const unfilledTypes = ['Bracket', 'Brace', 'FreeLine']
/** Their arcs keep their form, so they are never stretched. */
const generatedTypes = ['Bracket', 'Brace']

/** The one way to read and change a shape. Controllers of lines and imported shapes derive from it. */
export class ShapeController<Data extends ShapeData = ShapeData> extends ShapeTextController<Data> {
  private keyPointEditor = new KeyPointEditor(this)
  protected logger = orvuDepsContainer.get(ILogService).getLogger(LoggerName.SHAPE)

  // Look

  getStroke(): ShapeBrush {
    return this.data.get('foreground')
  }

  setStroke(color: string) {
    this.data.set('foreground', colorBrushCreator(color))
  }

  getFill(): ShapeBrush {
    return unfilledTypes.includes(this.getGeometryType()) ? transparentBrush : this.data.get('background')
  }

  /** Only takes a colour. */
  setFill(color: unknown) {
    if (typeof color === 'string') this.data.set('background', colorBrushCreator(color))
  }

  getStrokeWidth(): number | undefined {
    return this.data.get('thickness')
  }

  setStrokeWidth(width: number) {
    this.data.set('thickness', width)
  }

  getOpacity(): number {
    return this.data.get('opacity') ?? 1
  }

  setOpacity(opacity: number) {
    this.data.set('opacity', opacity)
  }

  getPenSetting() {
    return this.data.get('penSetting')
  }

  // Lines

  getLineType(): ELineType | undefined {
    return this.data.get('lineType')
  }

  setLineType(type: ELineType | number) {
    const lineType = lineTypeOf(type)
    const pen = this.getPenSetting()
    if (pen) {
      const dashStyle = { _type: 'DashStyle', offset: 0, dashes: lineDashPattern(lineType) }
      this.data.set('penSetting', { ...pen, dashStyle })
    }
    this.data.set('lineType', lineType)
  }

  getLine(): LineRecord | undefined {
    return this.data.get('line')
  }

  /** Gives the line the ends that the line type names. */
  setArrow(type: ELineType | number) {
    this.data.set('line', lineEndsOf(lineTypeOf(type)))
  }

  /** Lengths of dashes and gaps. */
  getDash(): number[] {
    const strokeWidth = this.getStrokeWidth() ?? 0
    const dashStyle = this.getPenSetting()?.dashStyle
    return dashStyle
      ? dashStyle.dashes.map((length) => length * strokeWidth)
      : scaledLineDash(this.getLineType(), strokeWidth)
  }

  getLinePoints(): LinePoints {
    return this.linePlace.linePoints
  }

  getLinePointsAdjusts(): string {
    return this.linePlace.linePointsAdjusts
  }

  private get linePlace() {
    const { geometry, width, height } = this.data.getSome(['geometry', 'width', 'height'])
    if (geometry?._type !== 'PresetGeometry') throw new Error('adjusts is required')
    return linePointsFromAdjusts({ width, height, adjusts: geometry.adjusts })
  }

  /** The heads at the ends of the line, each as the points of a polyline. */
  getArrows(): string[] {
    return lineArrowHeads({
      strokeWidth: this.getStrokeWidth(),
      linePoints: this.getLinePoints(),
      line: this.getLine(),
      lineType: this.getLineType(),
    })
  }

  // Outline

  /** Has an outline of its own, whose key points can be moved. */
  isCustomShape(): boolean {
    return this.data.getIn('geometry')?._type === 'CustomGeometry'
  }

  protected hasKeyPoints(): boolean {
    return this.isCustomShape()
  }

  getGeometryType(): string {
    return this.data.getIn('geometry')?.geometryType ?? ''
  }

  setGeometryType(geometryType: string) {
    this.data.set('geometry', { ...this.data.getIn('geometry'), geometryType })
  }

  getAdjusts(): Adjust[] {
    const geometry = this.data.getIn('geometry')
    return geometry?._type === 'PresetGeometry' ? [...geometry.adjusts] : []
  }

  setAdjusts(adjusts: Adjust[]) {
    const geometry = this.data.getIn('geometry')
    if (geometry?._type !== 'PresetGeometry') throw new Error('adjusts is not exist')
    this.data.set('geometry', { ...geometry, adjusts })
  }

  getPath(): string {
    const path = this.data.get('path')
    const geometryType = this.getGeometryType()
    if (path && !generatedTypes.includes(geometryType)) return withoutFillRule(path)
    try {
      return generatePresetPath(geometryType, this.outlineInput)
    } catch (error) {
      this.logger.error(error)
      return ''
    }
  }

  /** The outline as it is kept, which may be turned over whenever it is read. */
  protected getKeptPath(): string {
    return this.getPath()
  }

  setPath(path: string) {
    this.data.merge({ path, geometry: withPath(this.data.getIn('geometry'), path) })
  }

  private get outlineInput() {
    const { width, height } = this.data.getSome(['width', 'height'])
    return { w: width, h: height, adjusts: this.getAdjusts(), isMirror: this.isMirror() }
  }

  /** Smallest whole box to draw in. */
  getViewBox(): Size {
    const { width, height } = this.data.getSome(['width', 'height'])
    return { width: Math.round(Math.max(MIN_SHAPE_SIZE, width)), height: Math.round(Math.max(MIN_SHAPE_SIZE, height)) }
  }

  /** Turns the stored outline over in its box. What sticks out of that comes out on the other side. */
  flipPath() {
    const { path, width, height } = this.data.getSome(['path', 'width', 'height'])
    if (path) this.setPath(flipPathHorizontal(path, { x: width / 2, y: height / 2 }))
  }

  resize(width: number, height: number) {
    const { geometry, ...size } = this.data.getSome(['geometry', 'width', 'height'])
    const preset = adjustGeneratorRegistry[this.getGeometryType()]
    const box = { ...this.outlineInput, w: width, h: height }
    const adjusts = preset?.updateAdjustAfterResize?.(box) ?? box.adjusts
    // A preset that was stored without its adjusts can only be stretched.
    const path =
      preset?.generatePath({ ...box, adjusts }) ||
      scalePathToSize({ ...size, path: this.getKeptPath() }, { width, height })
    const resized = geometry?._type === 'PresetGeometry' ? { ...geometry, adjusts } : withPath(geometry, path)
    const textScale = this.data.get('textScale')
    const textBox = { width: width / textScale, height: height / textScale }
    this.data.merge({
      width,
      height,
      path,
      geometry: resized,
      ...this.textPlaceFor(textBox, resized, this.isMirror()),
    })
  }

  resizeWithContent(width: number, height: number) {
    const { thickness, textScale, ...textPlace } = this.data.getSome([
      'thickness',
      'textScale',
      'textWidth',
      'textMargin',
      'textContainerMargin',
    ])
    const scale = this.scaleTo({ width, height })
    this.resize(width, height)
    this.data.merge({ ...textPlace, thickness: thickness && thickness * scale, textScale: textScale * scale })
  }

  /** Where the text goes in a shape of the size. Sides that no preset decides keep their room. */
  textPlaceFor(size: Size, geometry: ShapeGeometry | undefined, isMirror = false): ShapeTextPlace {
    const { textWidth, textMargin, textContainerMargin } = elementTextPlace(size, geometry, isMirror)
    const old = this.data.getSome(['textMargin', 'textContainerMargin'])
    return {
      textWidth,
      textMargin: { ...old.textMargin, top: textMargin.top, bottom: textMargin.bottom },
      textContainerMargin: { ...old.textContainerMargin, left: textContainerMargin.left },
    }
  }

  canFlip(): boolean {
    return true
  }

  /** The upright box around the turned outline, stroke included. */
  @memoizeByFields([
    'path',
    'thickness',
    'x',
    'y',
    'width',
    'height',
    'rotation',
    'rotateOrigin',
    'showRotateOrigin',
    'geometry',
  ])
  getBoundingRect(info: PositionInfo = this.getPositionInfo()): Rect {
    const { width, height, rotation } = info
    // Some programs store presets without their outline.
    const path = this.data.get('path') || this.getPath() || generatePathString({ width, height })
    const outline = new paper.CompoundPath(path)
    outline.strokeColor = new paper.Color('black')
    outline.strokeWidth = this.getStrokeWidth() ?? 0
    // Freehand outlines are drawn from the element's corner, wherever they begin.
    if (this.isCustomShape()) outline.translate(outline.strokeBounds.topLeft.multiply(-1))
    outline.rotate(rotation, new paper.Point(width / 2, height / 2))
    const bounds = outline.strokeBounds
    return { x: bounds.x + info.x, y: bounds.y + info.y, width: bounds.width, height: bounds.height }
  }

  /** What the pointer has to hit. */
  getSelfPath({ x = 0, y = 0, width = 1, height = 1 }: Partial<Rect>): string {
    const isFreeLine = this.getGeometryType() === 'FreeLine'
    // A preset of a newer version has no outline here, and is hit by its box.
    const path = isFreeLine ? '' : this.getPath()
    const outline = new paper.CompoundPath(path || generatePathString({ width, height }))
    outline.translate(new paper.Point(x, y))
    // Freehand outlines end where they begin without being closed, and so would have no inside.
    for (const part of outline.children as paper.Path[]) if (!isFreeLine) part.closed = true
    outline.strokeWidth = this.getStrokeWidth() ?? 0
    return getStrokeOutlinePath(outline).pathData
  }

  // Handles

  getIsAdjusting(): boolean {
    return this.data.get('isAdjusting') ?? false
  }

  setIsAdjusting(isAdjusting: boolean) {
    this.data.set('isAdjusting', isAdjusting)
  }

  getContextMenuConfiguration(): ContextMenuConfiguration {
    const isOnlySelected = () => serviceAccessor.selectionService.getSelectedElementIds().length === 1
    return {
      mergeStrategy: ContextMenuMergeStrategy.merge,
      contextMenu: [
        {
          key: 'edit_key_point',
          label: 'shape:edit_key_point',
          groupOrder: 60,
          shouldDisable: () => !this.hasKeyPoints() || !isOnlySelected(),
          onClick: () => this.keyPointEditor.open(this.data.getId()),
        },
      ],
    }
  }

  // Editing by panels

  getEditableProperty(): ShapeEditableProperty {
    return {
      ...super.getEditableProperty(),
      ...this.getEditingEditableProperty(),
      path: this.getPath(),
      fill: shapeBrushColor(this.getFill()),
      stroke: shapeBrushColor(this.getStroke()),
      strokeWidth: this.getStrokeWidth(),
      shapeOpacity: this.getOpacity(),
      geometryType: this.getGeometryType(),
      lineType: this.getLineType(),
    }
  }

  setEditableProperty(properties: ShapeEditableProperty) {
    const marker = super.setEditableProperty(properties)
    const { fill, strokeWidth, stroke, shapeOpacity, geometryType, lineType } = properties
    if (fill) this.setFill(fill)
    if (strokeWidth !== undefined) this.setStrokeWidth(strokeWidth)
    if (stroke) this.setStroke(stroke)
    if (shapeOpacity !== undefined) this.setOpacity(shapeOpacity)
    if (geometryType !== undefined) this.setGeometryType(geometryType)
    if (lineType !== undefined) {
      this.setLineType(lineType)
      this.setArrow(lineType)
    }
    this.setEditingEditableProperty(properties)
    return marker
  }

  // Text

  canEditText(): boolean {
    return !lineLikeGeometryTypes.includes(this.getGeometryType())
  }
}

/** Readers of the file go by the path in the geometry. */
export function withPath(geometry: ShapeGeometry | undefined, path: string): ShapeGeometry | undefined {
  return geometry?._type === 'CustomGeometry' ? { ...geometry, path } : geometry
}

/** For where only one colour will do. */
const shapeBrushColor = (brush?: ShapeBrush) => brushColor(brush as SaveRecord | undefined) ?? '#ff0000'
