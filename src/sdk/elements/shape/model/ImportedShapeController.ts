/*
 * Draws, resizes and edits shapes and connectors whose outline is stored as a list of parts,
 * falling back to a single stored path when there are none. Parts are kept unmirrored, and reading
 * them strips the fill rule, fits them to the element and then mirrors them. Writes therefore have
 * to mirror an outline back before storing it. Both controllers compute resized parts before the
 * base class changes the size, because the old size is the scale to start from.
 */
import type { LineEnds } from '../../../editing/widgets/LineElement'
import paper from '../../../kernel/base/paper'
import type { Size } from '../../../kernel/base/PositionInfo'
import { isClosedPath } from '../../../kernel/utils/paths'
import { flipPathByMirror, scaleShapePathList } from '../geometry/importedPaths'
import { isArrow, type LinePoints } from '../geometry/lineGeometry'
import { scalePathToSize, withoutFillRule } from '../geometry/outlinePaths'
import type { ShapePath } from '../records/ShapeRecord'
import { LineShapeController } from './LineShapeController'
import { ShapeController, withPath } from './ShapeController'
import type { PPTXShapeData } from './ShapeData'

/** As the file has them. Some programs store them in an extension. */
function storedParts(data: PPTXShapeData): ShapePath[] {
  // An empty list counts as missing, so the extension is used then too.
  const parts = data.getIn('shapePaths')
  return parts?.length ? parts : (data.getIn('shapePathsExtension')?.shapePathList ?? [])
}

/** As they lie in the element. */
function partsInElement(data: PPTXShapeData, isMirror: boolean): ShapePath[] {
  const outlines = storedParts(data).map((part) => ({ ...part, path: withoutFillRule(part.path) }))
  return scaleShapePathList(outlines, data.getSome(['width', 'height'])).map((part) => ({
    ...part,
    path: flipInElement(data, part.path, isMirror),
  }))
}

/** As they are stored once the element has the size. */
function partsOfSize(data: PPTXShapeData, size: Size): ShapePath[] {
  return storedParts(data).map((part) => {
    // A part with a size of its own is not rewritten; partsInElement passes it to
    // scaleShapePathList together with the element's size at each read.
    if (part.width || part.height) return part
    const outline = withoutFillRule(part.path)
    // Cuts off what withoutFillRule removed, to put it back after scaling: if 8 of 10 characters
    // are outline, the first 2 are kept as the prefix.
    const fillRule = part.path.slice(0, -outline.length)
    const from = data.getSome(['width', 'height'])
    return { ...part, path: fillRule + scalePathToSize({ ...from, path: outline }, size) }
  })
}

/**
 * Mirrors about the centre of the box. Doing so twice gives the first outline again, so the same
 * function serves for reading and for storing.
 */
function flipInElement(data: PPTXShapeData, path: string, isMirror: boolean) {
  const { width, height } = data.getSome(['width', 'height'])
  return flipPathByMirror(path, isMirror, { x: width / 2, y: height / 2 }, data.getIn('pptElement')?.mirrorType)
}

const joined = (parts: readonly ShapePath[]) => new paper.CompoundPath(parts.map(({ path }) => path).join('')).pathData

/** A shape from a presentation file, whose outline consists of parts with a look of their own. */
export class PPTXShapeController extends ShapeController<PPTXShapeData> {
  constructor(options: { slideId: string; data: PPTXShapeData }) {
    super(options)
    const parts = this.getShapePaths()
    // A path that is already stored wins. Otherwise all parts are joined, even those that getPath
    // leaves out.
    if (!this.data.get('path') && parts.length > 0)
      this.data.set('path', joined(parts), { UNSAFE_STATE_REVERSIBLE: false })
  }

  /**
   * With adjusts, a Custom_PPTX_Line gets a straight line between its points in every part, while
   * the other fields of the part stay.
   */
  getShapePaths(): ShapePath[] {
    const adjusts = this.getAdjusts()
    if (this.getGeometryType() !== 'Custom_PPTX_Line' || adjusts.length === 0)
      return partsInElement(this.data, this.isMirror())
    const [x1, y1, x2, y2] = this.getLinePoints()
    return storedParts(this.data).map((part) => ({ ...part, path: `M${x1} ${y1}L${x2} ${y2}` }))
  }

  getPath(): string {
    const parts = this.getShapePaths()
    if (parts.length === 0) return flipInElement(this.data, this.getKeptPath(), this.isMirror())
    // Closed parts with neither fill nor stroke are left out; open ones stay in any case.
    return joined(parts.filter(({ isFilled, isStroke, path }) => isFilled || isStroke || !isClosedPath(path)))
  }

  /**
   * The base resize scales and stores this path. Without parts it must come back unmirrored, or
   * each resize of a mirrored shape would turn the stored outline over. getPath calls this only
   * when there are no parts, so the two do not call each other endlessly.
   */
  protected getKeptPath(): string {
    return storedParts(this.data).length > 0 ? this.getPath() : withoutFillRule(this.data.get('path'))
  }

  /**
   * Takes the outline as it is seen and turns it back, since getPath will mirror it again.
   */
  setPath(path: string) {
    super.setPath(flipInElement(this.data, path, this.isMirror()))
  }

  /** The parts are drawn, and have no points to move. */
  protected hasKeyPoints(): boolean {
    return super.hasKeyPoints() && storedParts(this.data).length === 0
  }

  /** The outline is turned over whenever it is read. */
  flipPath() {}

  resize(width: number, height: number) {
    // Has to run before super.resize, which overwrites the width and height that the scale starts
    // from. Parts from the extension end up in shapePaths, which is then read first.
    const parts = partsOfSize(this.data, { width, height })
    super.resize(width, height)
    this.data.set('shapePaths', parts)
  }

  hasArrow(): boolean {
    const line = this.getLine()
    return isArrow(line?.headEnd) || isArrow(line?.tailEnd)
  }
}

/** A connector from a presentation file. */
export class PPTXLineController extends LineShapeController<PPTXShapeData> {
  getShapePaths(): ShapePath[] {
    return partsInElement(this.data, this.isMirror())
  }

  resize(width: number, height: number) {
    const parts = partsOfSize(this.data, { width, height })
    super.resize(width, height)
    if (parts.length > 0) this.data.set('shapePaths', parts)
  }

  getLinePoints(): LinePoints {
    // Without adjusts the ends can only be taken from the drawn path.
    return this.getAdjusts().length > 0 ? super.getLinePoints() : this.endsOfPath()
  }

  setEnds(ends: LineEnds) {
    super.setEnds(ends)
    // Other readers of the file draw its path.
    const { x, y, width, height } = this.getPositionInfo()
    // Ends are given on the slide, the path from the box corner: (30, 80) and (130, 20) put the
    // box at (30, 20) and give M0 60L100 0. This relies on super.setEnds having stored the new
    // box.
    const [start, end] = ends.map((point) => `${point.x - x} ${point.y - y}`)
    const line = `M${start}L${end}`
    const [part] = storedParts(this.data)
    // Only parts are turned over whenever they are read.
    const path = part ? flipInElement(this.data, line, this.isMirror()) : line
    const geometry = withPath(this.data.getIn('geometry'), path)
    // Only the first part survives, with its look. It now carries its own size, so later resizes
    // leave its path alone.
    this.data.merge({ path, geometry, ...(part && { shapePaths: [{ ...part, width, height, path }] }) })
  }

  getLinePointsAdjusts(): string {
    if (this.getAdjusts().length > 0) return super.getLinePointsAdjusts()
    const { width, height } = this.data.getSome(['width', 'height'])
    // Turns each coordinate into 0 or 1 by its share of the side, x by width and y by height. In a
    // box of 200 by 100, the points 0, 100, 200, 0 give "0110".
    return this.endsOfPath()
      .map((value, index) => Math.round(value / (index % 2 === 0 ? width : height)))
      .join('')
  }

  /**
   * Only the first and last points count, so bends between them are ignored. Throws if there is
   * neither a part nor a stored path.
   */
  private endsOfPath(): LinePoints {
    const path = this.getShapePaths()[0]?.path ?? this.data.get('path')
    if (!path) throw new Error('path is required when adjust is empty')
    const line = new paper.Path(path)
    const {
      firstSegment: { point: start },
      lastSegment: { point: end },
    } = line
    return [start.x, start.y, end.x, end.y]
  }
}
