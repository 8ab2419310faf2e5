/*
 * Reads and changes a geometry element through its data: panels use `getEditableProperty` and
 * `setEditableProperty`, while a line can also be moved by its two ends. Setters for the look
 * replace the first figure with a changed copy. Changes of shape work out new points in the
 * element's own units and then go through `reshape`, which takes angles and labels along and can
 * set a new box with them. The fill mode and its colour are kept in `geometryFillState`, outside
 * the element.
 */
import { omit } from 'lodash-es'
import type { LineElement, LineEnds } from '../../editing/widgets/LineElement'
import { centerOf } from '../../kernel/utils/rectangles'
import { rotatePoint } from '../../kernel/utils/rotation'
import { getPointDistance } from '../../kernel/base/paperGeometry'
import { colorBrushCreator } from '../../model/brushes'
import { CtrlElement, type ElementEditableProperty } from '../../model/CtrlElement'
import { EWidgetType } from '../../kernel/constants/EWidgetType'
import type { Point, PositionInfo, Rect } from '../../kernel/base/PositionInfo'
import { ELineType } from '../../save-info/values/enums'
import { figureAngles, isCircle, isLine, labelledPoints } from './figures/figures'
import { add, radiusOf, subtract, withLength } from './figures/geometryMath'
import { hitMargin, hitOutline } from './figures/hitOutline'
import { bendPolygon, boxAround, fitFigures, followFigures, mapPoints, MIN_SIZE } from './figures/reshape'
import { geometryFillState } from './fill/geometryFillState'
import type { GeometryElementData } from './GeometryElementModel'
import { geometryEvents } from './geometryEvents'
import {
  type Angle,
  type Geometry,
  GeometrySegmentType,
  type GeometryType,
  type Mark,
  type Paint,
  samePlace,
  storedPoint,
} from './records/geometryRecords'

/** A figure as panels read and change it. Which of the last ones there are depends on its type. */
export interface GeometryEditableProperty extends Omit<ElementEditableProperty, 'ctrlRatioLocked'> {
  type?: GeometryType
  strokeColor?: string
  strokeThickness?: number
  lineType?: ELineType
  /** Of a line. */
  length?: number
  segmentType?: GeometrySegmentType
  /** Of a circle; the angle is the central one. */
  radius?: number
  angle?: number
  /** Of a polygon, in the order of its vertices. */
  angles?: number[]
}

export class GeometryElementController extends CtrlElement<GeometryElementData> implements LineElement {
  /** Its look and measures are those of the element. */
  get mainFigure(): Geometry {
    return this.data.getIn('geometries')[0]
  }

  /**
   * The other figures go into the new array as they are. The merge is shallow, so a nested value
   * such as `stroke` has to be given whole.
   */
  private changeMainFigure(change: Partial<Geometry>) {
    const [main, ...others] = this.data.getIn('geometries')
    this.data.set('geometries', [{ ...main, ...change }, ...others])
  }

  // Look

  getGeometryType(): GeometryType {
    return this.mainFigure.type
  }

  getStroke(): string {
    return this.mainFigure.stroke.color
  }

  setStroke(color: string) {
    this.changeMainFigure({ stroke: colorBrushCreator(color) })
  }

  getStrokeWidth(): number {
    return this.mainFigure.strokeThickness
  }

  setStrokeWidth(strokeThickness: number) {
    this.changeMainFigure({ strokeThickness })
  }

  getLineType(): ELineType {
    return this.mainFigure.lineType
  }

  /** Hosts may name types that there aren't; these change nothing. */
  setLineType(lineType: ELineType) {
    if (Object.hasOwn(ELineType, lineType)) this.changeMainFigure({ lineType })
  }

  getSegmentType(): GeometrySegmentType {
    return this.mainFigure.newSegmentType ?? this.mainFigure.segmentType
  }

  /**
   * Passes over types that the enum lacks. Both fields are written, as `getSegmentType` would
   * otherwise go on giving an older `newSegmentType`.
   */
  setSegmentType(segmentType: GeometrySegmentType) {
    if (Object.hasOwn(GeometrySegmentType, segmentType))
      this.changeMainFigure({ segmentType, newSegmentType: segmentType })
  }

  /**
   * Looks at the first paint alone; without any paint the figure counts as transparent.
   */
  getFill(): string {
    return this.data.getIn('paints')[0]?.paintBrush.color ?? 'transparent'
  }

  /** Only changes the colour of what has been filled. */
  setFill(color: string) {
    this.setPaints(this.data.getIn('paints').map((paint) => ({ ...paint, paintBrush: colorBrushCreator(color) })))
  }

  /**
   * Takes the place of all earlier paints, so exactly one is left, at the given point.
   */
  setPaint(color: string, point: Point) {
    this.setPaints([{ _type: 'Paint', paintBrush: colorBrushCreator(color), paintPoint: storedPoint(point) }])
  }

  private setPaints(paints: Paint[]) {
    this.data.set('paints', paints)
  }

  // Angles and labels

  /** Of all figures, shown or not. */
  getGeoAngles(): Angle[] {
    return this.data.getIn('geometries').flatMap(figureAngles)
  }

  /**
   * Angles are told apart by their point. The entry at that point is dropped first, so showing an
   * angle twice still leaves one entry.
   */
  showAngle(angle: Angle, isShown: boolean) {
    const shown = this.data.getIn('angles')
    const others = shown.filter(({ curPoint }) => !samePlace(curPoint, angle.curPoint))
    this.data.set('angles', isShown ? [...others, angle] : others)
  }

  getAngleOfEllipse(): number {
    return this.mainFigure.angleOfEllipse
  }

  /** New circles don't tell their angle, but that of a sector is worth telling. */
  setAngleOfEllipse(angleOfEllipse: number) {
    // Has to be read before `reshape` overwrites the angle. Going from 360 to 90 shows the angles,
    // while going from 90 to 60 leaves hidden ones hidden.
    const wasWhole = this.getAngleOfEllipse() === 360
    this.reshape(this.data.getIn('geometries').map((figure) => ({ ...figure, angleOfEllipse })))
    // Asked for after the reshape, so that the angles stored are those of the new sector.
    if (wasWhole && angleOfEllipse !== 360) this.data.set('angles', this.getGeoAngles())
  }

  getAngleHighLight(): number {
    return this.data.get('angleHighlightIndex')
  }

  setAngleHighlight({ index }: { index: number }) {
    this.data.set('angleHighlightIndex', index)
  }

  /** One for each point that can have a label, written or not. */
  getGeoMarks(): Mark[] {
    // Marks made here for points without one are not stored; that takes `setGeoMarks`. A stored
    // mark that lies at no labelled point is left out.
    const marks = this.data.getIn('marks')
    return this.data
      .getIn('geometries')
      .flatMap(labelledPoints)
      .map(
        (point) =>
          marks.find(({ markPosition }) => samePlace(markPosition, point)) ?? { _type: 'Mark', markPosition: point },
      )
  }

  setGeoMarks(marks: Mark[]) {
    this.data.set('marks', marks)
  }

  getIsMarkingMode(): boolean {
    return this.data.get('isMarkingMode')
  }

  setMarking(isMarking: boolean) {
    // Listeners hear of real changes only, and by then the data has the new value.
    if (isMarking === this.getIsMarkingMode()) return
    this.data.set('isMarkingMode', isMarking)
    geometryEvents.fireMarkingStatusChange(isMarking)
  }

  getEditingMarkPosition(): Point | null {
    return this.data.get('editingMarkPosition')
  }

  setEditingMarkPosition(position: Point | null) {
    this.data.set('editingMarkPosition', position)
  }

  /** Hosts turn the page's fill mode on and off through any of its figures. */
  setFilling(isFilling: boolean) {
    geometryFillState.isGeoFillingMode = isFilling
  }

  setGeoFillColor(color: string) {
    geometryFillState.geoFillColor = color
  }

  // Size

  /** Labels and shown angles stay with their points. */
  private reshape(geometries: Geometry[], place: Partial<PositionInfo> = {}) {
    // Angles and marks are read together with the old figures, before the merge, because they are
    // matched to the points as they were.
    const old = this.data.getSome(['geometries', 'angles', 'marks'])
    this.data.merge({ ...followFigures(old, geometries), ...place })
  }

  resize(width: number, height: number) {
    const old = this.getPositionInfo()
    // The limit is applied before the scale is taken, so that the points are scaled to the size
    // the box really gets.
    const size = { width: Math.max(width, MIN_SIZE), height: Math.max(height, MIN_SIZE) }
    // Both sides of the old box have to be above 0. From 200 x 100 to 300 x 200 the scale is 1.5
    // and 2, so a point at (100, 40) moves to (150, 80).
    const scale = { x: size.width / old.width, y: size.height / old.height }
    const scaled = mapPoints(this.data.getIn('geometries'), ({ x, y }) => ({ x: x * scale.x, y: y * scale.y }))
    this.reshape(scaled, size)
  }

  resizeWithContent(width: number, height: number) {
    // Taken before `resize`, as the old size is gone afterwards.
    const scale = this.scaleTo({ width, height })
    this.resize(width, height)
    // Read only now, because `resize` has stored scaled figures; writing back earlier ones would
    // undo their new points.
    const figures = this.data.getIn('geometries')
    this.data.set(
      'geometries',
      figures.map((figure) => ({ ...figure, strokeThickness: figure.strokeThickness * scale })),
    )
  }

  /** Its start stays where it is on the slide. */
  private setLength(length: number) {
    const [start, end] = this.mainFigure.points
    // A line from (0, 0) to (30, 40) that gets the length 100 keeps its direction and ends at (60,
    // 80).
    const points = [start, add(start, withLength(subtract(end, start), length))]
    const { box, geometries } = fitFigures(this.data.getIn('geometries'), points)
    this.reshape(geometries, this.placeOnSlide(box))
  }

  /** Where the element has to lie to cover a box that is given in its own units. */
  private placeOnSlide({ x, y, width, height }: Rect): Rect {
    const old = this.getPositionInfo()
    const center = centerOf({ x: old.x + x, y: old.y + y, width, height })
    // An element turns about its own centre, so a new box needs its centre turned about the old
    // one, or the figure would jump. A 100 x 100 box at (0, 0), turned by half a circle and
    // widened to 200, has its centre taken from (100, 50) to (0, 50). It then lies at x = -100,
    // and its first corner still shows at (100, 100).
    const turned = rotatePoint(center, old.rotation, centerOf(old))
    return { x: turned.x - width / 2, y: turned.y - height / 2, width, height }
  }

  /** The centre stays where it is on the slide. */
  private setRadius(radius: number) {
    const old = radiusOf(this.mainFigure)
    const { width, height } = this.getPositionInfo()
    // From radius 50 to 80 the box moves by -30 both ways and its sides grow 1.6 times: 100
    // becomes 160 around the same centre.
    this.offset(old - radius, old - radius)
    this.resize((width * radius) / old, (height * radius) / old)
  }

  /** Angles that no polygon has change nothing. */
  private setPolygonAngles(values: number[]) {
    const points = bendPolygon(figureAngles(this.mainFigure), values)
    if (!points) return
    const { box, geometries } = fitFigures(this.data.getIn('geometries'), points)
    // Only the size is handed on, so the element keeps its x and y, unlike in `setLength`.
    this.reshape(geometries, { width: box.width, height: box.height })
  }

  /**
   * A line that shares its element with other figures gets the normal widget, since two ends
   * couldn't describe them all.
   */
  getWidgetType(): EWidgetType {
    const figures = this.data.getIn('geometries')
    return figures.length === 1 && isLine(figures[0]) ? EWidgetType.LINE : EWidgetType.NORMAL
  }

  getEnds(): LineEnds {
    const info = this.getPositionInfo()
    // Stored points count from the corner of the unturned box, so each is moved by that corner
    // first and turned about the centre after.
    const [start, end] = this.mainFigure.points.map((point) =>
      rotatePoint(add(point, info), info.rotation, centerOf(info)),
    )
    return [start, end]
  }

  /** The line is no longer turned then: its ends alone give its direction. */
  setEnds(ends: LineEnds) {
    const box = boxAround(ends)
    // Ends at (100, 50) and (40, 90) have their box at (40, 50), so the stored points are (60, 0)
    // and (0, 40).
    const points = ends.map((end) => storedPoint(subtract(end, box)))
    // The ends are places on the slide already; with the old rotation kept they would be turned a
    // second time.
    this.reshape([{ ...this.mainFigure, points }], { ...box, rotation: 0 })
  }

  // What the pointer hits

  getSelfPath({ x = 0, y = 0 }: Partial<Rect>): string {
    return hitOutline(this.data.getIn('geometries'), { x, y })
  }

  getBoundingRect(info: PositionInfo = this.getPositionInfo(), isBoxOnly = true): Rect {
    const { x, y, width, height } = super.getBoundingRect(info)
    // The margin counts on every side: with 10, a box 100 wide becomes 120 wide and starts 10
    // further left.
    const margin = isBoxOnly ? 0 : hitMargin(this.mainFigure)
    return { x: x - margin, y: y - margin, width: width + 2 * margin, height: height + 2 * margin }
  }

  // Editing by panels

  getEditableProperty(): GeometryEditableProperty {
    const { type, points, angleOfEllipse } = this.mainFigure
    const common = {
      ...omit(super.getEditableProperty(), 'ctrlRatioLocked'),
      type,
      strokeColor: this.getStroke(),
      strokeThickness: this.getStrokeWidth(),
      lineType: this.getLineType(),
    }
    if (isLine(this.mainFigure)) {
      // Rounded for the panel, so writing the same number back can change the line by up to half a
      // unit.
      const length = Math.round(getPointDistance(points[0], points[1]))
      return { ...common, length, segmentType: this.getSegmentType() }
    }
    if (isCircle(this.mainFigure))
      return { ...common, angle: angleOfEllipse, radius: Math.round(radiusOf(this.mainFigure)) }
    return { ...common, angles: this.getGeoAngles().map(({ angle }) => angle) }
  }

  setEditableProperty(properties: GeometryEditableProperty) {
    // The base class takes the shared properties first, and its marker is what the caller gets
    // back. Properties left undefined change nothing, and those of another type of figure are
    // passed over: a `radius` does nothing to a line.
    const marker = super.setEditableProperty(properties)
    const { lineType, strokeThickness, strokeColor, segmentType, length, radius, angle, angles } = properties
    if (lineType !== undefined) this.setLineType(lineType)
    if (strokeThickness !== undefined) this.setStrokeWidth(strokeThickness)
    if (strokeColor !== undefined) this.setStroke(strokeColor)
    if (isLine(this.mainFigure)) {
      if (segmentType !== undefined) this.setSegmentType(segmentType)
      if (length !== undefined) this.setLength(length)
    } else if (isCircle(this.mainFigure)) {
      if (radius !== undefined) this.setRadius(radius)
      if (angle !== undefined) this.setAngleOfEllipse(angle)
    } else if (angles) this.setPolygonAngles(angles)
    return marker
  }
}
