/*
 * Checks that pictures survive the way from stored node to record, through a model and back.
 * `reader` sets up one kernel and gives a `read` and a `write` that share their options, so a
 * reference resolved on reading can be written again. The cases cover a full picture, missing or
 * unknown values, and a region that can't be parsed.
 */
import { expect, test } from 'vitest'
import { IModelService } from '../../kernel/ids/IModelService'
import { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import { ISaveInfoService } from '../../kernel/ids/ISaveInfoService'
import { ElementsSaveInfoParser } from '../../save-info/elements/ElementsSaveInfoParser'
import { registerSaveInfoParsers } from '../../startup/registerSaveInfoParsers'
import { testKernel } from '../../testing/testKernel'
import { PictureComponent } from './PictureComponent'

function reader() {
  const kernel = testKernel({ components: [PictureComponent] })
  registerSaveInfoParsers()
  const referenceManager = kernel.get(IReferenceManager)
  const resource = { url: 'https://files/h1', hash: 'h1', targetPath: 'Resources\\h1.png', extension: '.png', size: 3 }
  referenceManager.addReferences([{ ...resource, referenceId: 'r1', counter: 1 }])
  const options = { parseService: { saveInfo: kernel.get(ISaveInfoService), referenceManager } }
  return {
    read: (node: object) => ElementsSaveInfoParser.parse([{ Picture: node }], options)!.elements[0],
    /** Through a model, as a courseware is saved. */
    write(record: object): any {
      kernel.get(IModelService).createModelByData('picture', record)
      const saved = kernel.get(IModelService).getModelSync('picture')!.data.toSaveInfo()
      return ElementsSaveInfoParser.deparse([saved], [], options).elements[0].Picture
    },
  }
}

/**
 * `Future` and the nested `Kept` match no field of the parsers; they are here to show that unknown
 * fields survive at both depths.
 */
const stored = {
  Source: 'id://r1',
  Alpha: 0.5,
  PictureName: 'cat.png',
  DisplayRegion: { Rectangle: '10,20,300,400' },
  Style: {
    StyleType: 'ShadowAround',
    PicturePresetStyle: 'CroppingWithShape',
    PictureRahmenStyle: {
      RahmenStyle: 'RectFrame',
      ImageRahmenWidthIndex: 2,
      LineRahmenThickness: 3,
      LineRahmenBrush: { ColorBrush: '#ff102030' },
    },
    Effects: [
      { DropShadow: { Offset: 4, Angle: 1, ShadowBrush: { ColorBrush: '#ff000000' }, Opacity: 1, BlurRadius: 8 } },
    ],
    PictureCroppingWithShape: {
      Thickness: 2,
      LineType: 'DotDash',
      Foreground: { ColorBrush: '#ff102030' },
      Geometry: { PresetGeometry: { GeometryType: 'Circle' } },
      ShapePaths: [
        {
          ShapePath: { Path: 'M0 0L9 9', FillMode: 'Darken', IsFilled: 'True', IsStroke: 'False', Width: 9, Height: 9 },
        },
      ],
      Kept: 'a',
    },
  },
  MetaData: { PictureSize: '800,600', FileSize: 3 },
  Future: { Deep: 'b' },
}

test('a picture comes back as it was stored', () => {
  const { read, write } = reader()
  const record = read(stored)
  expect(record).toMatchObject({
    source: { _type: 'HttpUri', hash: 'h1' },
    displayRegion: { left: 10, top: 20, height: 300, width: 400 },
    metaData: { pictureSize: { width: 800, height: 600 } },
  })
  const written = write(record)
  expect(written).toMatchObject(stored)
  // `toMatchObject` ignores the order of keys, so it is compared here, leaving out keys that the
  // writer adds.
  expect(Object.keys(written).filter((name) => name in stored)).toEqual(Object.keys(stored))
})

test('what a stored picture lacks is not made up, and what nobody knows stays', () => {
  const { read, write } = reader()
  // 'none' is no number and 'Glossy' no member of `PictureStyleType`, yet both must come back
  // unchanged.
  const stored = { Alpha: 'none', Style: { StyleType: 'Glossy', PictureRahmenStyle: { RahmenStyle: 'RectFrame' } } }
  const { Alpha, DisplayRegion, MetaData, Style } = write(read({ Source: 'id://r1', ...stored }))
  // `toEqual` treats an undefined property like a missing one, so this also proves that no
  // `DisplayRegion` or `MetaData` was written.
  expect({ Alpha, DisplayRegion, MetaData, Style }).toEqual(stored)
  expect(read({ Style: {} }).style.styleType).toBe('None')
})

test('a part of the style that can not be read costs nothing', () => {
  const { read, write } = reader()
  // The region is the first of the fields read inside the parser's `try`, so an error there leaves
  // style and meta data unread too; the whole node must still come back.
  const broken = { ...stored, DisplayRegion: { Ellipse: { Odd: '1' } } }
  expect(write(read(broken))).toMatchObject(broken)
})
