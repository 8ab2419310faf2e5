import { expect, test } from 'vitest'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ISaveInfoService, type ParseService } from '../../../kernel/ids/ISaveInfoService'
import { toJsonx } from '../../../package/xml/toJsonx'
import { toXml } from '../../../package/xml/toXml'
import { ElementsSaveInfoParser } from '../../../save-info/elements/ElementsSaveInfoParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { registerSaveInfoParsers } from '../../../startup/registerSaveInfoParsers'
import { testKernel } from '../../../testing/testKernel'
import { ShapeModel } from '../model/ShapeModel'
import { ShapeComponent } from '../ShapeComponent'

const place = '<Id>s1</Id><X>10</X><Y>20</Y><Width>140</Width><Height>60</Height><RotateOrigin>0.5,0.5</RotateOrigin>'
const textPlace =
  '<TextContainerMargin>4,0,0,0</TextContainerMargin><TextMargin>0,6,0,2</TextMargin><TextWidth>90</TextWidth>'

/** Reads a shape from XML, lets a model of it change, and writes it again. */
function reopen(fields: string, change: (model: ShapeModel) => void = () => {}) {
  const saveInfo = testKernel({ components: [ShapeComponent] }).get(ISaveInfoService)
  registerSaveInfoParsers()
  const options = { parseService: { saveInfo } as ParseService }
  const read = (xml: string) => {
    const { Slide } = toJsonx(`<Slide><Elements><Shape>${xml}</Shape></Elements></Slide>`) as { Slide: StoredNode }
    return ElementsSaveInfoParser.parse(Slide.Elements as StoredNode[], options)!.elements[0]
  }
  const record = read(place + fields)
  const model = new ShapeModel({ id: 'shape', initData: record })
  change(model)
  const { elements } = ElementsSaveInfoParser.deparse([model.data.toSaveInfo()], [], options)
  const written = toXml({ Slide: { Elements: elements } })
  const [, inner] = /<Shape>(.*)<\/Shape>/s.exec(written)!
  return { record, model, written, again: read(inner) }
}

/** Without fields that say nothing. */
const solid = (record: SaveRecord) => JSON.parse(JSON.stringify(record)) as SaveRecord

test('a shape with every field comes back from the file as it was', () => {
  const { record, again } = reopen(`${textPlace}
    <Foreground><ColorBrush>#FF102030</ColorBrush></Foreground>
    <Background><LinearGradientBrush><StartPoint>0,0.5</StartPoint><EndPoint>1,0.5</EndPoint><Opacity>1</Opacity>
      <GradientStops>#ffff0000,0 #ff0000ff,1</GradientStops></LinearGradientBrush></Background>
    <Geometry><CustomGeometry><GeometryType>Custom_PPTX_Gear</GeometryType><Path>M0 0L9 9Z</Path></CustomGeometry></Geometry>
    <ShapePaths><ShapePath><Path>M0 0L5 5</Path><FillMode>Darken</FillMode><IsFilled>True</IsFilled>
      <IsStroke>False</IsStroke><Width>5</Width><Height>5</Height></ShapePath></ShapePaths>
    <Path>M1 1Z</Path><Opacity>0.5</Opacity><Thickness>2</Thickness><LineType>LongDash</LineType>
    <Line><TailEnd><Type>Arrow</Type><Width>Large</Width></TailEnd></Line>
    <PenSetting><DashStyle><Dashes><Item>4</Item><Item>1</Item></Dashes><Offset>1</Offset></DashStyle>
      <LineCap>Round</LineCap><LineJoin>Bevel</LineJoin></PenSetting>
    <InlineText><RichText><VerticalTextAlignment>Center</VerticalTextAlignment><TextLines></TextLines></RichText></InlineText>
    <Later>kept</Later>`)
  expect(solid(again)).toEqual(solid(record))
  expect(record).toMatchObject({
    path: 'M0 0L9 9Z',
    opacity: 0.5,
    lineType: 'LongDash',
    textWidth: 90,
    textMargin: { top: 6, bottom: 2 },
    line: { tailEnd: { type: 'Arrow', width: 'Large' } },
    penSetting: { dashStyle: { dashes: [4, 1], offset: 1 }, lineCap: 'Round', lineJoin: 'Bevel' },
    shapePaths: [{ fillMode: 'Darken', isFilled: true, isStroke: false, width: 5 }],
    inlineText: { _type: 'RichText', verticalTextAlignment: 'Center' },
    _unknownFields: { Later: 'kept' },
  })
})

test('a shape without a place for its text gets the one of its preset', () => {
  const geometry = (type: string) =>
    `<Geometry><PresetGeometry><GeometryType>${type}</GeometryType><Adjusts><Adjust><Id>0</Id><ScaleX>0.75</ScaleX>
      <ScaleY>0</ScaleY></Adjust></Adjusts></PresetGeometry></Geometry><TextWidth>5</TextWidth>`
  expect(reopen(geometry('Triangle')).record).toMatchObject({
    textWidth: 70,
    textMargin: { top: 10, bottom: 0 },
    textContainerMargin: { left: 35 },
  })
  expect(reopen(geometry('Rectangle')).record).toMatchObject({ textWidth: 120, textMargin: { top: 0 } })
})

test('what a newer program stores twice is written back, and follows a change', () => {
  const fields = `${textPlace}<Line></Line><LineExtension><HeadEnd><Type>Arrow</Type></HeadEnd><New>1</New></LineExtension>`
  const unchanged = reopen(fields)
  expect(unchanged.record.line).toMatchObject({ headEnd: { type: 'Arrow' } })
  expect(unchanged.written).toMatch(/<LineExtension>.*<New>1<\/New>.*<\/LineExtension>/s)

  const changed = reopen(fields, ({ ctrlElement }) => ctrlElement.setArrow(6))
  expect(solid(changed.again.line)).toMatchObject({ tailEnd: { type: 'Arrow' } })
  expect(changed.again.line.headEnd).toBeUndefined()
  expect(reopen(fields, ({ ctrlElement }) => ctrlElement.setArrow(2)).again.line).toBeUndefined()
})
