import { isEqual } from 'lodash-es'
import paper from '../../../kernel/base/paper'
import { getStrokeOutlinePath } from '../../../kernel/base/paperGeometry'
import type { Point, Size } from '../../../kernel/base/PositionInfo'
import { colorBrushCreator } from '../../../model/brushes'
import { producePatches } from '../../../model/patches'
import type { ShapeCropTransform } from '../../../ui/useImageTransformStyle'
import { scaledLineDash } from '../../shape/geometry/lineGeometry'
import type { PictureData } from '../PictureModel'
import { CROPPING_WITH_SHAPE, lineFrames, type PictureCroppingWithShape, type PictureStyle } from '../pictureRecords'
import { CropShapePath, type ClipPathData, type StrokeParams, type StrokePathData } from './CropShapePath'

const wholeBox: ShapeCropTransform = { offsetXInPixel: 0, offsetYInPixel: 0, widthScaleRatio: 1, heightScaleRatio: 1 }

/** Each path is read by itself, or a relative one would start where the last one ended. */
function joined(paths: readonly { renderPathData: string }[]): paper.CompoundPath {
  const compound = new paper.CompoundPath({})
  for (const { renderPathData } of paths) compound.addChildren(new paper.CompoundPath(renderPathData).removeChildren())
  return compound
}

/**
 * Crops a picture by the shapes that its style lists. What the renderers draw from is kept in the picture's data; the
 * shapes go with the picture's size.
 */
export class CropCompoundShapePath {
  private readonly shapePaths: CropShapePath[]
  private size: Size
  private hitTest?: { drawnPaths: StrokePathData[]; clipPaths: ClipPathData[]; area: paper.PathItem }

  constructor(
    private readonly data: PictureData,
    { shapePaths }: PictureCroppingWithShape,
  ) {
    const elementOriginSize = data.getSome(['width', 'height'])
    this.size = elementOriginSize
    this.shapePaths = shapePaths.map((path) => new CropShapePath(path, elementOriginSize))
    const clipPathResourceKey = this.getClipPathResourceKey()
    // A clip path without shapes would hide the picture.
    const hasClip = this.shapePaths.some(({ isClip }) => isClip)
    const clipPathResourceUrl = hasClip ? this.getClipPathResourceUrl() : undefined
    // A new model has no past to go back to.
    data.merge({ clipPathResourceKey, clipPathResourceUrl, ...this.getDrawing() }, { UNSAFE_STATE_REVERSIBLE: false })
  }

  getClipPathResourceKey() {
    return `shape-path-${this.data.getId()}`
  }

  getClipPathResourceUrl() {
    return `url(#${this.getClipPathResourceKey()})`
  }

  getRenderClipPathData(size = this.size): ClipPathData[] {
    return this.shapePaths
      .filter(({ isClip }) => isClip)
      .map((path) => ({ renderPathData: path.getRenderPathData(size), id: path.id }))
  }

  getClipStrokeShapePathData(strokeParams = this.getStrokeParams()): StrokePathData[] {
    return this.shapePaths
      .filter(({ isDrawn }) => isDrawn)
      .map((path) => ({
        renderPathData: path.getRenderPathData(this.size),
        id: path.id,
        strokeParams,
        fillColor: path.fillColor,
      }))
  }

  /** The image fills the box around the shapes, not the whole picture. */
  getPictureElementShapeCropTransform(): ShapeCropTransform {
    const { width, height } = this.size
    const clipPaths = this.getRenderClipPathData()
    if (!width || !height || clipPaths.length === 0) return wholeBox
    const { bounds } = joined(clipPaths)
    return {
      offsetXInPixel: bounds.x,
      offsetYInPixel: bounds.y,
      widthScaleRatio: bounds.width / width,
      heightScaleRatio: bounds.height / height,
    }
  }

  resizeShapePaths(size: Size) {
    if (isEqual(size, this.size)) return
    this.size = size
    this.updateCompoundPath()
  }

  /** The outline is kept in the stored record alone, so undo brings it back. */
  getStrokeParams(): StrokeParams {
    const { thickness = 0, lineType, foreground } = this.getRecord() ?? {}
    return {
      strokeColor: foreground?.color,
      strokeWidth: thickness,
      strokeDashArray: scaledLineDash(lineType, thickness),
      strokeLineType: lineType,
    }
  }

  updateStrokeParams(strokeParams: StrokeParams) {
    this.updateCompoundPath(strokeParams)
  }

  /** Brings what is drawn and what is stored in line with the picture's size and the outline. */
  updateCompoundPath(strokeParams = this.getStrokeParams()) {
    this.data.merge(this.getDrawing(strokeParams))
    this.storeRecord(strokeParams)
  }

  /** As path data, for a canvas. */
  getCombinedTargetRegionShapeClipPath(size: Size): string {
    return joined(this.getRenderClipPathData(size)).pathData
  }

  /** What the picture covers when its box begins at `position`, as path data. */
  getHitTestArea({ x, y }: Point): string {
    const drawnPaths = this.data.getIn('clipStrokeShapePathDataList')
    const clipPaths = this.data.getIn('clipShapePathDataList')
    if (this.hitTest?.drawnPaths !== drawnPaths || this.hitTest.clipPaths !== clipPaths)
      this.hitTest = { drawnPaths, clipPaths, area: this.makeHitTestArea(drawnPaths, clipPaths) }
    const area = this.hitTest.area.clone()
    area.translate(new paper.Point(x, y))
    return (area as paper.CompoundPath).pathData
  }

  /** Shows the outline where the property panel shows the frame. */
  transformPropertyData<Properties extends { style?: PictureStyle }>(properties: Properties): Properties {
    const { style } = properties
    const record = this.getRecord()
    if (style?.picturePresetStyle !== CROPPING_WITH_SHAPE || !record) return properties
    const pictureRahmenStyle = {
      _type: 'PictureRahmenStyle' as const,
      lineRahmenBrush: record.foreground,
      lineRahmenThickness: record.thickness,
      rahmenStyle: `${record.lineType}Frame`,
    }
    return { ...properties, style: { ...style, pictureRahmenStyle } }
  }

  /** The way back. Frames that aren't a line change nothing. */
  savePropertyData({ style }: { style?: Partial<PictureStyle> }) {
    const { rahmenStyle, lineRahmenThickness = 0, lineRahmenBrush } = style?.pictureRahmenStyle ?? {}
    const strokeLineType = lineFrames[rahmenStyle ?? '']
    if (!strokeLineType) return
    this.updateStrokeParams({
      strokeColor: lineRahmenBrush?.color ?? this.getStrokeParams().strokeColor,
      strokeWidth: lineRahmenThickness,
      strokeDashArray: scaledLineDash(strokeLineType, lineRahmenThickness),
      strokeLineType,
    })
  }

  private getRecord(): PictureCroppingWithShape | undefined {
    return this.data.getIn('style')?.pictureCroppingWithShape
  }

  private getDrawing(strokeParams?: StrokeParams) {
    return {
      imageShapeCropTransform: this.getPictureElementShapeCropTransform(),
      clipShapePathDataList: this.getRenderClipPathData(),
      clipStrokeShapePathDataList: this.getClipStrokeShapePathData(strokeParams),
    }
  }

  private storeRecord({ strokeColor, strokeWidth, strokeLineType }: StrokeParams) {
    const record = this.getRecord()
    if (!record) return
    const next: PictureCroppingWithShape = {
      ...record,
      shapePaths: this.shapePaths.map((path) => path.toRecord(this.size)),
      thickness: strokeWidth,
      foreground: strokeColor ? colorBrushCreator(strokeColor) : record.foreground,
      lineType: strokeLineType,
    }
    if (isEqual(next, record)) return
    const value = producePatches(this.data.stateData, (draft) => {
      draft.style!.pictureCroppingWithShape = next
    })
    this.data.insertStatePatch({ key: 'updateImageCropShapePaths', value })
  }

  private makeHitTestArea(drawnPaths: StrokePathData[], clipPaths: ClipPathData[]): paper.PathItem {
    if (drawnPaths.length === 0) return joined(clipPaths)
    const area = joined(drawnPaths)
    area.strokeWidth = drawnPaths[0].strokeParams.strokeWidth
    return getStrokeOutlinePath(area)
  }
}
