import { expect, test } from 'vitest'
import { recordStep } from '../../editing/history/recordStep'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IElementService } from '../../kernel/ids/IElementService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import type { ElementModel } from '../../model/ElementModel'
import { testKernel } from '../../testing/testKernel'
import { fitSizeToArea } from './image/compressPicture'
import { PictureComponent } from './PictureComponent'
import type { PictureModel } from './PictureModel'
import { pictureMetaData, wholeImage, type PictureRahmenStyle, type ShapePath } from './pictureRecords'

function pictureWith(fields: SaveRecord = {}) {
  const kernel = testKernel({ components: [PictureComponent] })
  const { ctrlElement, data } = kernel.addElement({ _type: 'Picture', ...fields }) as ElementModel as PictureModel
  return { ctrl: ctrlElement, data, history: kernel.get(IHistoryService) }
}

const frame = (rahmenStyle: string, lineRahmenThickness: number): PictureRahmenStyle => ({
  _type: 'PictureRahmenStyle',
  rahmenStyle,
  lineRahmenThickness,
  lineRahmenBrush: { _type: 'ColorBrush', color: 'red' },
})

test('effects are kept in the style, where old ones of the element go too', () => {
  const { ctrl, data } = pictureWith({ effects: [{ _type: 'Reflection', opacity: 0.2 }] })
  ctrl.createEffect('DropShadow')
  ctrl.createEffect('PerspectiveShadow')
  expect(data.get('style')).toMatchObject({
    _type: 'PictureStyle',
    effects: [{ _type: 'Reflection' }, { _type: 'PerspectiveShadow' }],
  })
  expect(data.get('effects')).toEqual([])
  ctrl.setEditableProperty({ shadowOpacity: 0.7 })
  expect(ctrl.getEditableProperty()).toMatchObject({ shadowOpacity: 0.7, reflectionOpacity: 0.2 })
})

test('the property panel changes what it names and leaves the rest', () => {
  const { ctrl, data } = pictureWith({ pictureName: 'cat.png', hasMask: true })
  ctrl.setEditableProperty({ style: { styleType: 'FrameShadowAround', pictureRahmenStyle: frame('RectFrame', 2) } })
  ctrl.setEditableProperty({ alpha: 0, hasMask: false, pictureName: '', style: { picturePresetStyle: 'p' } })
  expect(data.getSome(['alpha', 'hasMask', 'pictureName'])).toEqual({
    alpha: 0,
    hasMask: false,
    pictureName: 'cat.png',
  })
  expect(data.get('style')).toMatchObject({
    styleType: 'FrameShadowAround',
    picturePresetStyle: 'p',
    pictureRahmenStyle: { rahmenStyle: 'RectFrame', lineRahmenBrush: { color: 'red' } },
  })
})

test('a picture in a turned group lies where the cropping tool has shown it', () => {
  const kernel = testKernel({ components: [PictureComponent] })
  const models = kernel.get(IModelService)
  const size = { width: 200, height: 100 }
  const metaData = pictureMetaData(size, 9)
  const fields = { _type: 'Picture', slideId: kernel.slideIds[0], ...size, y: 0, metaData }
  models.createModelByData('left', { ...fields, x: 0 })
  models.createModelByData('right', { ...fields, x: 300 })
  const elements = ['left', 'right']
  kernel.addElement({ _type: 'Group', x: 100, y: 100, width: 500, height: 100, rotation: 90, elements })
  const place = () => {
    const { x, y, width, height, rotation } = kernel.get(IElementService).getPositionInfo('left')
    return [x, y, width, height, rotation].map(Math.round)
  }
  const [x, y] = place()
  const { ctrlElement } = models.getModelSync<PictureModel>('left')!
  const displayRegion = { ...wholeImage(size), width: 100 }
  ctrlElement.cropPicture({ displayRegion, diffX: 50, diffY: -50, width: 100, height: 100 })
  expect(place()).toEqual([x + 50, y - 50, 100, 100, 90])
})

test('a smaller image shows the same part', () => {
  const size = { width: 4000, height: 3000 }
  const { ctrl, data } = pictureWith({ metaData: pictureMetaData(size, 9), displayRegion: wholeImage(size) })
  ctrl.compressPicturePure(fitSizeToArea(size, { width: 1440, height: 810 }))
  expect(ctrl.getOriginSize()).toEqual({ width: 1247, height: 935 })
  expect(data.get('displayRegion')).toMatchObject({ left: 0, width: 1247 })
  expect(fitSizeToArea({ width: 3000, height: 1000 })).toEqual({ width: 2493, height: 831 })
  expect(fitSizeToArea({ width: 1920, height: 1080 })).toEqual({ width: 1920, height: 1080 })
})

const shapePath = (fields: Partial<ShapePath>): ShapePath => ({
  _type: 'ShapePath',
  path: 'M20,10l180,0l0,90z',
  isFilled: true,
  isStroke: true,
  ...fields,
})

function shapeCropped(...shapePaths: ShapePath[]) {
  const pictureCroppingWithShape = {
    _type: 'PictureCroppingWithShape',
    thickness: 1,
    lineType: 'LongDash',
    foreground: { _type: 'ColorBrush', color: 'blue' },
    shapePaths,
  }
  const style = { _type: 'PictureStyle', picturePresetStyle: 'CroppingWithShape', pictureCroppingWithShape }
  return pictureWith({ width: 200, height: 100, style })
}

test('the shapes of a cropped picture grow with it, and with them the place of the image', () => {
  const own = shapePath({ path: 'M0,0l100,0l0,50z', width: 100, height: 50 })
  const { ctrl, data } = shapeCropped(shapePath({}), own, shapePath({ isFilled: false, fillMode: 'DarkenLess' }))
  expect(data.get('imageShapeCropTransform')).toMatchObject({ offsetXInPixel: 0, widthScaleRatio: 1 })
  expect(data.get('clipShapePathDataList')).toHaveLength(2)
  expect(data.get('clipStrokeShapePathDataList').at(-1)).toMatchObject({ fillColor: '#00000032' })

  ctrl.cropCompoundShapePath!.resizeShapePaths({ width: 400, height: 300 })
  expect(data.get('clipShapePathDataList').map(({ renderPathData }) => renderPathData)).toEqual([
    'M40,30h360v270z',
    'M0,0h400v300z',
  ])
  expect(data.getIn('style')!.pictureCroppingWithShape!.shapePaths.map(({ path }) => path)).toEqual([
    'M40,30h360v270z',
    own.path,
    'M40,30h360v270z',
  ])
})

test('a cropping without shapes leaves the picture whole', () => {
  const { data } = shapeCropped()
  expect(data.get('clipPathResourceUrl')).toBeUndefined()
  expect(data.get('imageShapeCropTransform')).toMatchObject({ offsetXInPixel: 0, widthScaleRatio: 1 })
})

test('the image fills the box around the shapes', () => {
  const { ctrl, data } = shapeCropped(shapePath({}))
  const expected = { offsetXInPixel: 20, offsetYInPixel: 10, widthScaleRatio: 0.9, heightScaleRatio: 0.9 }
  expect(data.get('imageShapeCropTransform')).toEqual(expected)
  ctrl.cropCompoundShapePath!.resizeShapePaths({ width: 400, height: 200 })
  expect(data.get('imageShapeCropTransform')).toEqual({ ...expected, offsetXInPixel: 40, offsetYInPixel: 20 })
})

test('the outline of the shapes is edited as the frame, and undo brings it back', () => {
  const { ctrl, data, history } = shapeCropped(shapePath({}))
  const shownFrame = () => ctrl.getEditableProperty().style!.pictureRahmenStyle
  const outline = () => data.get('clipStrokeShapePathDataList')[0].strokeParams
  expect(shownFrame()).toMatchObject({ rahmenStyle: 'LongDashFrame', lineRahmenThickness: 1 })

  recordStep(() => void ctrl.setEditableProperty({ style: { pictureRahmenStyle: frame('DotDashFrame', 3) } }))
  expect(outline()).toMatchObject({ strokeColor: 'red', strokeDashArray: [15, 9] })
  expect(data.getIn('style')!.pictureCroppingWithShape).toMatchObject({ thickness: 3, lineType: 'DotDash' })
  ctrl.setEditableProperty({ style: { pictureRahmenStyle: frame('RectFrame', 9) } })
  expect(shownFrame()).toMatchObject({ rahmenStyle: 'DotDashFrame', lineRahmenThickness: 3 })

  history.undo()
  expect(outline()).toMatchObject({ strokeColor: 'blue', strokeWidth: 1 })
  ctrl.cropCompoundShapePath!.resizeShapePaths({ width: 20, height: 10 })
  expect(shownFrame()).toMatchObject({ rahmenStyle: 'LongDashFrame', lineRahmenThickness: 1 })
})
