import { expect, test } from 'vitest'
import { coversPoint } from '../../editing/element/elementOutline'
import type { Point } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISaveInfoService, type ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { ElementsSaveInfoParser } from '../../save-info/elements/ElementsSaveInfoParser'
import { registerSaveInfoParsers } from '../../startup/registerSaveInfoParsers'
import { testKernel } from '../../testing/testKernel'
import { newFigure } from './drawing/newFigure'
import { GeometryComponent } from './GeometryComponent'
import type { GeometryElementModel } from './GeometryElementModel'
import { emptyMarkText } from './marks/markText'
import { geometryElementCreator } from './records/geometryElementCreator'
import { GeometryType, storedPoint } from './records/geometryRecords'

type Pair = [x: number, y: number]

let kernel: ReturnType<typeof testKernel>

/** A figure that was drawn through points of the slide. */
function draw(type: GeometryType, ...pairs: Pair[]) {
  kernel = testKernel({ components: [GeometryComponent] })
  const figure = newFigure(
    type,
    pairs.map(([x, y]) => ({ x, y })),
  )!
  return kernel.addElement(geometryElementCreator(figure)) as unknown as GeometryElementModel
}

const pairs = (points: readonly Point[]) => points.map(({ x, y }) => [Math.round(x), Math.round(y)])
const boxOf = ({ data }: GeometryElementModel) =>
  Object.values(data.getSome(['x', 'y', 'width', 'height'])).map(Math.round)

test('a polygon runs counterclockwise, whichever way it was drawn, and shows its angles', () => {
  const corners: Pair[] = [
    [100, 200],
    [200, 100],
    [300, 200],
  ]
  for (const drawn of [corners, corners.toReversed()]) {
    const { data } = draw(GeometryType.Polygon, ...drawn)
    expect(pairs(data.getIn('geometries')[0].points)).toEqual([
      [200, 100],
      [100, 0],
      [0, 100],
    ])
    expect(data.getIn('angles')).toHaveLength(3)
  }
})

test('a line that gets another length keeps its start, and the label at its end goes along', () => {
  const line = draw(GeometryType.Line, [100, 100], [200, 100])
  const end = storedPoint({ x: 100, y: 0 })
  line.ctrlElement.setGeoMarks([{ _type: 'Mark', markPosition: end, markText: emptyMarkText }])
  line.ctrlElement.setEditableProperty({ length: 50 })
  expect(boxOf(line)).toEqual([100, 100, 50, 1])
  expect(pairs(line.data.getIn('marks').map(({ markPosition }) => markPosition))).toEqual([[50, 0]])

  line.data.set('rotation', 90)
  const [start] = line.ctrlElement.getEnds()
  line.ctrlElement.setEditableProperty({ length: 80 })
  expect(pairs(line.ctrlElement.getEnds())).toEqual(pairs([start, { x: start.x, y: start.y + 80 }]))
})

test('a circle that gets another radius keeps its centre', () => {
  const circle = draw(GeometryType.Ellipse, [150, 150], [200, 150])
  circle.ctrlElement.setEditableProperty({ radius: 30, angle: 90 })
  expect(boxOf(circle)).toEqual([120, 120, 60, 60])
  expect(circle.ctrlElement.getEditableProperty()).toMatchObject({ radius: 30, angle: 90 })
  expect(circle.data.getIn('angles')[0].angle).toBe(90)
})

test('one undo takes back new angles of a polygon with all that followed them', () => {
  const polygon = draw(GeometryType.Polygon, [0, 0], [100, 0], [100, 100], [0, 100])
  const before = polygon.data.toSaveInfo()
  const history = kernel.get(IHistoryService)
  history.doWithRecordAction(() => void polygon.ctrlElement.setEditableProperty({ angles: [60, 120, 60, 120] }))
  expect(polygon.data.getIn('angles').map(({ angle }) => angle)).toEqual([60, 120, 60, 120])
  expect(boxOf(polygon).slice(2)).toEqual([87, 150])
  history.undo()
  expect(polygon.data.toSaveInfo()).toEqual(before)
})

test('the pointer hits a flat line up to five units beside its stroke', () => {
  const line = draw(GeometryType.Line, [100, 100], [200, 100])
  expect([94.5, 93, 105.5, 107].map((y) => coversPoint(line, { x: 150, y }))).toEqual([true, false, true, false])
})

test('a saved figure comes back as it was, and an element without one stays in the file', () => {
  const { data, ctrlElement } = draw(GeometryType.Polygon, [0, 0], [100, 0], [33.3, 66.6])
  ctrlElement.setPaint('rgba(255,0,0,1)', { x: 5, y: 6 })
  ctrlElement.setGeoMarks([{ ...ctrlElement.getGeoMarks()[1], markText: emptyMarkText }])
  registerSaveInfoParsers()
  const options = { parseService: { saveInfo: kernel.get(ISaveInfoService) } } as ParseOptions
  const save = (record: SaveRecord) => ElementsSaveInfoParser.deparse([record], [], options).elements
  const stored = save(data.toSaveInfo())
  expect((stored[0].GeometryElement as SaveRecord).Geometries[0].Geometry).toMatchObject({
    Type: 'Polygon',
    Stroke: { ColorBrush: '#ff000000' },
  })

  const [opened] = ElementsSaveInfoParser.parse(stored, options)!.elements
  expect(opened.geometries[0].points).toEqual(data.getIn('geometries')[0].points)
  expect(save(opened)).toEqual(stored)

  const empty = [{ GeometryElement: { Id: 'x', Angles: [] } }]
  expect(ElementsSaveInfoParser.parse(empty, options)).toEqual({ elements: [], unknownElements: empty })
})
