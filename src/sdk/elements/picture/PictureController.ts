import dayjs from 'dayjs'
import { isEqual, merge } from 'lodash-es'
import { ContextMenuMergeStrategy, type ContextMenuConfiguration } from '../../editing/context-menu/ContextMenu'
import type { Point, Rect, Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { ILogService } from '../../kernel/ids/ILogService'
import { FileDownload } from '../../kernel/utils/FileDownload'
import { getImageWH } from '../../kernel/utils/pictures'
import { rotatePoint } from '../../kernel/utils/rotation'
import { colorBrushCreator } from '../../model/brushes'
import { CtrlElement, type ElementEditableProperty } from '../../model/CtrlElement'
import type { Effect } from '../../model/elementEffects'
import type { BlobUri, HttpUri } from '../../save-info/links/links'
import { pictureAddress } from '../../save-info/links/pictureAddress'
import { fitSizeToArea } from './image/compressPicture'
import { redrawPicture } from './image/redrawPicture'
import type { PictureData } from './PictureModel'
import {
  CROPPING_WITH_SHAPE,
  DisplayRegionKind,
  pictureMetaData,
  type PictureRahmenStyle,
  type PictureRegion,
  type PictureStyle,
  wholeImage,
} from './pictureRecords'
import { ellipsePath, regionBounds, regionRect, scaledRegion } from './region/displayRegion'
import { CropCompoundShapePath } from './shape-crop/CropCompoundShapePath'

export interface PictureEditableProperty extends ElementEditableProperty {
  alpha?: number
  hasMask?: boolean
  style?: Partial<PictureStyle>
  source?: HttpUri | BlobUri
  pictureName?: string
}

/** What the cropping tool asks for. */
interface CropRequest extends Size {
  displayRegion: PictureRegion
  /** How far the picture's box moves, in slide units. */
  diffX: number
  diffY: number
}

/** Removing a background looks at every pixel again and again; what is left of a larger image is smaller. */
const largestForMatting: Size = { width: 1440, height: 810 }

/** The frame as it is stored, from what a property panel gives. */
function frameOf({ rahmenStyle, imageRahmenWidthIndex, lineRahmenThickness = 0, lineRahmenBrush }: PictureRahmenStyle) {
  return {
    _type: 'PictureRahmenStyle',
    rahmenStyle,
    imageRahmenWidthIndex,
    lineRahmenThickness,
    lineRahmenBrush: lineRahmenBrush?.color ? colorBrushCreator(lineRahmenBrush.color) : undefined,
  }
}

export class PictureController extends CtrlElement<PictureData> {
  /** While the cropping tool lies over this picture. */
  isCropping = false
  /** While the tool that removes the background does. */
  isMatting = false
  readonly modelId: string
  /** Only for pictures that are cropped by shapes. */
  readonly cropCompoundShapePath?: CropCompoundShapePath

  constructor({ slideId, data, id }: { slideId: string; data: PictureData; id: string }) {
    super({ slideId, data })
    this.modelId = id
    const cropping = data.getIn('style')?.pictureCroppingWithShape
    if (cropping) this.cropCompoundShapePath = new CropCompoundShapePath(data, cropping)
  }

  // The shown part of the image

  setDisplayRegionDirectly(region: PictureRegion) {
    this.data.set('displayRegion', region)
  }

  setDisplayRegion(kind: DisplayRegionKind, { x, y, width, height }: Rect) {
    if (kind & DisplayRegionKind.Rectangle)
      this.setDisplayRegionDirectly({ _type: 'Rectangle', left: x, top: y, width, height })
    else if (kind & DisplayRegionKind.Ellipse)
      this.setDisplayRegionDirectly({ _type: 'Ellipse', centerX: x, centerY: y, radiusX: width, radiusY: height })
  }

  scaleDisplayRegion(factors: Point) {
    const region = this.data.getIn('displayRegion')
    if (region) this.setDisplayRegionDirectly(scaledRegion(region, factors))
  }

  getDisplayRegionSize(): Size {
    const region = this.data.getIn('displayRegion')
    if (region?._type !== 'Rectangle' && region?._type !== 'Ellipse')
      throw new Error(`未能识别的Picture.displayRegion ${JSON.stringify(region)}`)
    const { width, height } = regionBounds(region)
    return { width, height }
  }

  /** Of the stored image, in pixels. */
  getOriginSize(): Size {
    const size = this.data.getIn('metaData')?.pictureSize
    if (!size) throw new Error('图片应该有metaData.pictureSize')
    return { width: size.width, height: size.height }
  }

  setMetaData(size: Size, fileSize?: number) {
    this.data.set('metaData', pictureMetaData(size, fileSize))
  }

  /** For an image that was redrawn at another size. */
  compressPicturePure(size: Size, fileSize?: number) {
    const { width, height } = this.getOriginSize()
    this.scaleDisplayRegion({ x: size.width / width, y: size.height / height })
    this.setMetaData(size, fileSize)
  }

  /** For a new image at `url` that shows the same as the old one. The caller sets the source. */
  async resetDisplayRegionAndMetaData(url: string, fileSize?: number, retry = true): Promise<void> {
    if (!this.data.getIn('displayRegion') || !this.data.getIn('metaData')) return
    const size = await getImageWH(url)
    if (size.width !== 1 || size.height !== 1) return this.compressPicturePure(size, fileSize)
    if (!retry) return
    await new Promise(requestAnimationFrame)
    return this.resetDisplayRegionAndMetaData(url, fileSize, false)
  }

  // Properties and effects

  getEditableProperty(): PictureEditableProperty {
    const { alpha, hasMask, style, source, pictureName } = this.data.getSome([
      'alpha',
      'hasMask',
      'style',
      'source',
      'pictureName',
    ])
    const properties = { ...super.getEditableProperty(), alpha, hasMask, style, source, pictureName }
    return this.cropCompoundShapePath?.transformPropertyData(properties) ?? properties
  }

  setEditableProperty(properties: PictureEditableProperty) {
    const marker = super.setEditableProperty(properties)
    const { alpha, hasMask, style, source, pictureName } = properties
    if (alpha !== undefined) this.data.set('alpha', alpha)
    if (hasMask !== undefined) this.data.set('hasMask', hasMask)
    if (style) this.setStyle(style)
    if (source) this.data.set('source', source)
    if (pictureName) this.data.set('pictureName', pictureName)
    return marker
  }

  private setStyle(style: Partial<PictureStyle>) {
    const current = this.data.getIn('style')
    if (current?.picturePresetStyle === CROPPING_WITH_SHAPE) {
      this.cropCompoundShapePath?.savePropertyData({ style })
      return
    }
    const { styleType, picturePresetStyle, pictureRahmenStyle, effects } = style
    const change = {
      _type: 'PictureStyle',
      styleType,
      picturePresetStyle,
      pictureRahmenStyle: pictureRahmenStyle && frameOf(pictureRahmenStyle),
      effects,
    }
    this.data.set('style', merge({}, current, change))
  }

  /** The style's effects are drawn instead of those that every element has. */
  protected getEffects(): Effect[] {
    return this.data.getIn('style')?.effects ?? super.getEffects()
  }

  protected storeEffects(effects: Effect[]) {
    this.data.set('style', { _type: 'PictureStyle', ...this.data.getIn('style'), effects })
    if (super.getEffects().length > 0) super.storeEffects([])
  }

  // What the editor asks of every element

  customPaste() {
    return false
  }

  canFlip() {
    return true
  }

  isInEditMode() {
    return serviceAccessor.configService.isEditMode()
  }

  getSelfPath(rect: Rect): string {
    return this.cropCompoundShapePath?.getHitTestArea(rect) ?? super.getSelfPath(rect)
  }

  getContextMenuConfiguration(): ContextMenuConfiguration {
    const selection = serviceAccessor.selectionService
    const entry = {
      key: 'export_picture',
      label: 'picture:config_export_picture',
      groupOrder: 200,
      shouldShow: () => selection.getSelectedElementIds().length === 1,
      onClick: () => this.saveAsFile(),
    }
    return { mergeStrategy: ContextMenuMergeStrategy.merge, contextMenu: [entry] }
  }

  // The picture as a file

  /** Named by the time. */
  async saveAsFile() {
    const source = this.data.getIn('source')
    if (source) await this.exportPicture(dayjs().format('YYYYMMDDHHmmss') + (source._extraInfo?.extension ?? ''))
  }

  /** Saves what the picture shows of its image, in the image's own pixels. */
  async exportPicture(fileName: string) {
    const source = this.data.getIn('source')
    if (!source) return
    try {
      const { png } = await redrawPicture(pictureAddress(source, false), this.getShownPart())
      const address = URL.createObjectURL(png)
      await new FileDownload(address, { fileName, needDownload: true }).download()
      URL.revokeObjectURL(address)
    } catch (error) {
      orvuDepsContainer.get(ILogService).warn(`The picture ${this.modelId} was not exported.`, error)
    }
  }

  private getShownPart() {
    const region = this.data.getIn('displayRegion')
    if (!region) return {}
    const part = regionRect(regionBounds(region))
    const clipPaths: string[] = []
    if (region._type === 'Ellipse') clipPaths.push(ellipsePath(part))
    const shapes = this.cropCompoundShapePath?.getCombinedTargetRegionShapeClipPath(part)
    if (shapes) clipPaths.push(shapes)
    return { part, clipPaths }
  }

  // Tools that lie over the picture while they are in use

  async crop() {
    const creator = orvuDepsContainer.get(IComponentService).getComponentSync('CropPicture')?.creator
    if (this.isCropping || !creator || !this.data.getIn('metaData')) return
    // At once, so that a second double click doesn't open a second tool.
    this.isCropping = true
    try {
      this.addTool(await creator({ ...this.describeForTool(), source: this.data.getIn('source')?.url }))
    } catch (error) {
      this.cancelCrop()
      throw error
    }
  }

  cancelCrop() {
    this.isCropping = false
  }

  /** Shows another part of the image, in a box of another place and size. */
  cropPicture({ displayRegion, diffX, diffY, width, height }: CropRequest) {
    this.setDisplayRegionDirectly(displayRegion)
    const old = this.getPositionInfo()
    const groupRotation = serviceAccessor.elementService.getPositionInfo(this.modelId).rotation - old.rotation
    const [growX, growY] = [(width - old.width) / 2, (height - old.height) / 2]
    // Boxes are turned about their centres, so that is what moves alike on the slide and in a turned group.
    const shift = rotatePoint({ x: diffX + growX, y: diffY + growY }, -groupRotation)
    this.offset(shift.x - growX, shift.y - growY)
    serviceAccessor.elementService.updateSize(this.modelId, { width, height })
  }

  /** Opens the tool that makes the background transparent. */
  async mattingPicture() {
    const component = orvuDepsContainer.get(IComponentService).getComponentSync('Matting')
    if (!component) throw new Error('获取Matting元素出错：Matting元素找不到！')
    if (!component.creator) throw new Error('Matting元素的creator模块不存在！')

    if (this.isMatting) return
    this.isMatting = true
    try {
      const ratio = serviceAccessor.slideService.getScaleRatio()
      const description = { ...this.describeForMatting(), ratio, alpha: this.data.get('alpha') }
      this.addTool(await component.creator(description))
    } catch (error) {
      this.isMatting = false
      throw new Error(typeof error === 'string' ? error : '执行Matting元素添加过程出错！', { cause: error })
    }
  }

  /** Shows what is left of the image, which may have fewer pixels than before. */
  replaceImage(source: HttpUri | BlobUri, size: Size) {
    if (!isEqual(size, this.getOriginSize())) this.compressPicturePure(size)
    this.data.set('source', source)
  }

  private describeForMatting(): SaveRecord {
    const source = this.data.getIn('source')
    const { metaSize, displayRegion, ...description } = this.describeForTool()
    const size = fitSizeToArea(metaSize, largestForMatting)
    return {
      ...description,
      source: source ? pictureAddress(source, false) : '',
      metaSize: size,
      displayRegion: scaledRegion(displayRegion, { x: size.width / metaSize.width, y: size.height / metaSize.height }),
    }
  }

  private describeForTool(): SaveRecord {
    const stage = serviceAccessor.stageService
    // A group that the picture belongs to may be turned, too.
    const { x, y, rotation } = serviceAccessor.elementService.getPositionInfo(this.modelId)
    const metaSize = this.getOriginSize()
    return {
      x: 0,
      y: 0,
      pictureId: this.modelId,
      picRotation: rotation,
      pictureSize: this.data.getSome(['width', 'height']),
      coordinateInfo: { x, y },
      metaSize,
      displayRegion: this.data.get('displayRegion') ?? wholeImage(metaSize),
      slideSize: stage.getSlideSize(),
      stageSize: stage.getSize(),
    }
  }

  private addTool(record: SaveRecord) {
    serviceAccessor.selectionService.clearActiveElements()
    serviceAccessor.slideService.addElements([record], undefined, false)
  }
}
