/*
 * Checks in a browser what hosts do to elements through the facades, from masks, shadows and table
 * rows to drawing, formulas, media files and slides. Each test opens a stage, calls a facade and
 * reads the result from the models or the page; many then undo, to prove that the change was one
 * step. The stage is kept in a shared variable, so that the hook can close it even when an
 * expectation fails. Drawing on the page lags behind the calls, which is why the tests poll for
 * it.
 */
import { afterEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { film, song } from '../../../../standins/courseware/demoMedia'
import type { GeometryElementModel } from '../../elements/geometry/GeometryElementModel'
import { newFigure } from '../../elements/geometry/drawing/newFigure'
import { geometryElementCreator } from '../../elements/geometry/records/geometryElementCreator'
import { GeometryType } from '../../elements/geometry/records/geometryRecords'
import type { MathFormulaModel } from '../../elements/math-formula/MathFormulaModel'
import type { ShapeModel } from '../../elements/shape/model/ShapeModel'
import type { TableModel } from '../../elements/table/TableModel'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IStageService } from '../../kernel/ids/IStageService'
import { pointer } from '../../testing/pointer'
import { hostStage } from './testing/hostStage'

let stage: Awaited<ReturnType<typeof hostStage>>
afterEach(() => stage.close())

const square = { path: 'M0 0L100 0L100 100L0 100Z', hasMask: false }
/**
 * The cast serves the types alone: `Blob` and `File` accept no array that might lie on shared
 * memory.
 */
const addressOf = ({ bytes }: typeof film) => URL.createObjectURL(new Blob([bytes as Uint8Array<ArrayBuffer>]))
const fileOf = ({ bytes }: typeof film, name: string) => new File([bytes as Uint8Array<ArrayBuffer>], name)

test('elements are masked together, and unmasked when all of them have masks', async () => {
  stage = await hostStage([square, { ...square, hasMask: true }])
  const { facades, elements, undo } = stage
  const masks = () => elements.map(({ data }) => data.get('hasMask'))
  const ids = elements.map(({ id }) => ({ id }))
  // One of the two elements has no mask yet, so the first call masks both. The second finds both
  // masked and unmasks them.
  facades.Text.editTextMask(ids)
  expect(masks()).toEqual([true, true])
  facades.Text.editTextMask(ids)
  expect(masks()).toEqual([false, false])
  // Two calls, two undos. They must bring back the unequal states from the start, not one state
  // for both.
  undo()
  undo()
  expect(masks()).toEqual([false, true])
})

test('the texts of boxes get shadows in one step, and are read and replaced', async () => {
  stage = await hostStage()
  const { facades, undo, get } = stage
  await facades.Text.add({ x: 100, y: 100, width: 300, text: '春晓' })
  const [{ id }] = stage.models()
  await expect.poll(() => document.querySelector('.orvu-element-position')?.textContent).toContain('春晓')
  const read = () => facades.Text.getCurrentRichText([{ id }])[0]!
  const plain = read()
  // Counted after the text was added, so that the difference below comes from the shadow alone.
  const steps = get(IHistoryService).getUndoStackLength()

  const shadowType = 'DropShadowCenter'
  // No element has the id `gone`. It must be passed over without keeping the other text from its
  // shadow.
  facades.Text.addShadow([
    { id: 'gone', shadowType },
    { id, shadowType },
  ])
  const shadowed = read()
  expect(shadowed).not.toEqual(plain)
  expect(get(IHistoryService).getUndoStackLength()).toBe(steps + 1)
  undo()
  expect(read()).toEqual(plain)
  // What was read can be written back: the shadowed text, set again after the undo, reads the same
  // as before.
  facades.Text.setRichText([{ id, richText: shadowed as never }])
  expect(read()).toEqual(shadowed)
})

test('all selected tables get a row in one step, whatever else is selected', async () => {
  stage = await hostStage([square])
  const { facades, models, undo } = stage
  await facades.Table.add({ rowNum: 2, columnNum: 2 })
  await facades.Table.add({ rowNum: 3, columnNum: 2 })
  // A table with an empty list of rows would add a 0 to the counts below, which have room for two
  // tables only.
  await facades.Table.add({ rowNum: 0, columnNum: 2 })
  // Elements without `rows`, such as the square, add nothing, because `flatMap` drops the empty
  // array. Tables of 2 and 3 rows give `[2, 3]`.
  const rows = () => models<TableModel>().flatMap(({ data }) => data.getIn('rows')?.length ?? [])
  stage.select(...models())
  facades.Table.insert({ direction: 'after', position: 'row' })
  expect(rows()).toEqual([3, 4])
  // A single undo takes the new row out of both tables and leaves the tables themselves.
  undo()
  expect(rows()).toEqual([2, 3])
})

test('the user draws the shape that the host has chosen', async () => {
  stage = await hostStage()
  const { facades, at, models } = stage
  facades.Shape.add({ type: 17, fill: 'rgba(1,2,3,1)', strokeWidth: 0 })
  // The layer that takes the pointer appears some time after the call; a drag before that would
  // draw nothing.
  await expect.poll(() => document.getElementById('styledDrawLayer')).not.toBeNull()
  // From (200, 200) to (300, 260) the pointer covers 100 by 60, the size expected below. The host
  // named no stroke color, so the one expected is filled in by the shape.
  await pointer.dragAlong([at(200, 200), at(300, 260)])
  await expect.poll(() => models().length).toBe(1)
  expect(models<ShapeModel>()[0].ctrlElement.getEditableProperty()).toMatchObject({
    width: 100,
    height: 60,
    fill: 'rgba(1,2,3,1)',
    stroke: 'rgba(54,125,218,1)',
    strokeWidth: 0,
  })

  facades.Shape.createCustomShape({ arrow: 'tail', fillStyle: 'red', lineWidth: 0 })
  await expect.poll(() => document.querySelector('.orvu-bezier-painter')).not.toBeNull()
  // Sets the points (500, 350) and (700, 370), as x / 10 adds 50 and 70 to 300. Each click follows
  // a hover a little above it.
  for (const x of [500, 700]) {
    await pointer.hover(at(x, 300))
    await pointer.click(at(x, 300 + x / 10))
  }
  // Escape ends the drawing, after which the line counts as the second element.
  await userEvent.keyboard('{Escape}')
  await expect.poll(() => models().length).toBe(2)
  // The arrow at the tail becomes `EndArrow`, while the width of 0 ends as a thickness of 3 and
  // the red fill as a transparent background.
  expect(models()[1].data.getData()).toMatchObject({
    geometry: { geometryType: 'FreeLine' },
    background: { color: 'rgba(255,255,255,0)' },
    thickness: 3,
    lineType: 'EndArrow',
    line: { tailEnd: { type: 'Arrow' } },
  })
})

test('a host fills and labels figures, and highlights an angle of a single one', async () => {
  const corners = [
    { x: 200, y: 400 },
    { x: 400, y: 400 },
    { x: 300, y: 200 },
  ]
  // Called twice, so that each figure has a record of its own.
  const triangle = () => geometryElementCreator(newFigure(GeometryType.Polygon, corners)!)
  stage = await hostStage([triangle(), triangle()])
  const { Geometry } = stage.facades
  const [figure, other] = stage.models<GeometryElementModel>()
  stage.select(figure, other)
  // With two figures selected the call must change nothing. The same call further down works,
  // because by then only one is selected.
  Geometry.setAngleHighlight(1)
  expect(figure.ctrlElement.getAngleHighLight()).not.toBe(1)
  // Of the two selected figures the first alone goes into marking mode, and the selection shrinks
  // to it.
  Geometry.startMark()
  expect([figure, other].map(({ ctrlElement }) => ctrlElement.getIsMarkingMode())).toEqual([true, false])
  expect(Geometry.isOnlySelectedGeometry()).toBe(true)
  Geometry.stopMark()
  Geometry.setAngleHighlight(1)
  expect([figure.ctrlElement.getIsMarkingMode(), figure.ctrlElement.getAngleHighLight()]).toEqual([false, 1])
})

test('a host takes the drawing of a figure back, and only that', async () => {
  stage = await hostStage([
    geometryElementCreator(
      newFigure(GeometryType.Line, [
        { x: 200, y: 400 },
        { x: 400, y: 400 },
      ])!,
    ),
  ])
  const { facades, types } = stage
  facades.Geometry.createGeometry(1)
  // While the user draws, a `CreateGeometry` element stands on the slide beside the finished line.
  // Stopping must remove this one only.
  expect(types()).toEqual(['GeometryElement', 'CreateGeometry'])
  // Without this wait, the last check could pass simply because the container had not been drawn
  // yet.
  await expect.poll(() => document.querySelector('.orvu__createGeometry-container')).toBeTruthy()
  facades.Geometry.stopGeometryDraw()
  expect(types()).toEqual(['GeometryElement'])
  await expect.poll(() => document.querySelector('.orvu__createGeometry-container')).toBeNull()
})

test('a formula is edited as lines of LaTeX', async () => {
  stage = await hostStage()
  const { facades, models, undo } = stage
  await facades.MathFormula.add({ latexFormula: { formulas: [{ value: 'x' }] } })
  const [{ id, data }] = models<MathFormulaModel>()
  await facades.MathFormula.editFormula({ id, data: [{ value: 'a+b' }, { value: 'c' }], formulaColor: '#ff0000' })
  expect(data.get('latex')).toEqual(['a+b', 'c'])
  // Each line is wrapped in the color passed to `mml2latex`, not in the one given to
  // `editFormula`. The spaces in `a + b` come from the conversion.
  expect(facades.MathFormula.mml2latex(data.get('mathML'), '#00f')).toEqual([
    '\\color{#00f}{a + b}',
    '\\color{#00f}{c}',
  ])
  undo()
  expect(data.get('latex')).toEqual(['x'])
})

// The video keeps its width of 400, and its height follows the film: 400 × 0.5625 = 225. A sound
// has no such size, but must keep its other fields, here `expanded`.
for (const { type, fields, file, expected } of [
  {
    type: 'Video',
    fields: { width: 400, height: 400 },
    file: film,
    expected: { width: 400, height: 225, duration: 10 },
  },
  { type: 'Audio', fields: { expanded: true }, file: song, expected: { expanded: true, duration: 8 } },
])
  test(`another file takes the place of the one in an element of the type ${type}`, async () => {
    // The element starts with the same bytes as the new file, so the new name is what shows the
    // exchange in both cases.
    const source = { _type: 'BlobUri', url: addressOf(file) }
    stage = await hostStage([{ _type: type, source, mediaName: 'old', ...fields }])
    const { facades, models, undo } = stage
    const names = () =>
      models()
        .map(({ data }) => data.getData())
        .map((data) => (data as { mediaName?: string }).mediaName)
    // `replace` logs its errors instead of throwing them, so a failure shows only in the
    // expectations that follow.
    await facades.EditMedia.replace(stage.elements[0].id, fileOf(file, 'new.file'))
    expect(models().map(({ data }) => data.getData())).toMatchObject([{ mediaName: 'new.file', ...expected }])
    undo()
    expect(names()).toEqual(['old'])
  })

test('poems and web activities get slides of their own', async () => {
  stage = await hostStage()
  const { facades, types, undo, get } = stage
  const stageService = get(IStageService)
  const cover = document.createElement('canvas').toDataURL()
  await facades.Poetry.add({ title: '春晓', kind: 'shi', content: '春眠不觉晓', backgroundSource: cover })
  // Index 1 means that the poem got a second slide and that the stage went there. One undo takes
  // back both.
  expect([stageService.getCurrSlideIndex(), types()]).toEqual([1, ['ClassicalWorkElement']])
  undo()
  expect(stageService.getSlideIds()).toHaveLength(1)

  const history = get(IHistoryService)
  const steps = history.getUndoStackLength()
  // `createOnlineActivity` leaves the recording to its caller. The host's own record joins the new
  // slide and its element into one step.
  history.startRecord()
  const { slideId, modelIds } = await facades.OnlineActivity.createOnlineActivity({ cover, name: '游戏', id: 'a' })
  expect([stageService.getCurrSlideId(), types(slideId), modelIds.length]).toEqual([slideId, ['OnlineActivity'], 1])
  history.endRecord()
  expect(history.getUndoStackLength()).toBe(steps + 1)
})
