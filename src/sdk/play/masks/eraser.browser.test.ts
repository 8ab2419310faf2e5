import { afterEach, expect, test } from 'vitest'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IMaskService } from '../../kernel/ids/IMaskService'
import { IStageService } from '../../kernel/ids/IStageService'
import { pointerStage } from '../../testing/pointerStage'

let stage: Awaited<ReturnType<typeof pointerStage>>
let masks: IMaskService
afterEach(() => stage.close())

async function show(...shapes: SaveRecord[]) {
  stage = await pointerStage('play', shapes)
  masks = stage.get(IMaskService)
}

/** Whether masked content can be seen at that point of the slide. */
function isShown(x: number, y: number) {
  const point = stage.at(x, y)
  return document.elementFromPoint(point.x, point.y)?.closest('.element-mask') != null
}
/** Just inside and just outside a box around the point. */
const edges = (x: number, y: number, width: number, height: number) =>
  [-1, 1].flatMap((beyond) => {
    const dx = width / 2 + beyond
    const dy = height / 2 + beyond
    return [isShown(x - dx, y), isShown(x + dx, y), isShown(x, y - dy), isShown(x, y + dy)]
  })
const exactly = [true, true, true, true, false, false, false, false]

const masked = { x: 200, y: 100, width: 200, height: 200, hasMask: true }

for (const rotation of [0, 90])
  test(`the eraser shows what it has covered, also of an element turned by ${rotation} degrees`, async () => {
    await show({ ...masked, rotation, height: 160 })
    masks.updatePos({ x: 300, y: 180 })
    masks.resetPos({ x: 300, y: 180 })
    await expect.poll(() => edges(300, 180, 38, 57)).toEqual(exactly)
  })

test('a stroke sweeps from point to point, strokes are not joined, and slides keep what was shown', async () => {
  await show(masked)
  masks.updatePos({ x: 230, y: 200 })
  masks.updatePos({ x: 290, y: 200 })
  masks.resetPos({ x: 290, y: 200 })
  masks.updatePos({ x: 370, y: 200 })
  const shown = () => [230, 260, 290, 330, 370].map((x) => isShown(x, 200))
  await expect.poll(shown).toEqual([true, true, true, false, true])
  await stage.get(IStageService).addSlideAndGoto()
  stage.get(IStageService).prevSlide()
  await expect.poll(shown).toEqual([true, true, true, false, true])
})

test('around masked words the rest of a text stays in sight while they are wiped free', async () => {
  const words = ['M0,0 L80,0 L80,80 L0,80Z', 'M120,0 L200,0 L200,80 L120,80Z']
  await show({ ...masked, originMaskClipPath: words })
  const shown = () => [isShown(220, 110), isShown(240, 140), isShown(360, 140), isShown(300, 140), isShown(300, 250)]
  expect(shown()).toEqual([false, false, false, true, true])
  masks.updatePos({ x: 240, y: 140 })
  masks.updatePos({ x: 242, y: 140 })
  await expect.poll(shown).toEqual([false, true, false, true, true])
})

test('only elements that still are masked and near the eraser change; a picture shows its reflection too', async () => {
  await show(masked, { ...masked, x: 700 }, { ...masked, _type: 'Picture', y: 400 })
  const paths = () => stage.elements.map(({ data }) => data.get('maskClipPath'))
  masks.updatePos({ x: 170, y: 200 })
  expect(paths().map(Boolean)).toEqual([true, false, false])
  masks.updatePos({ x: 410, y: 200 })
  masks.resetPos({ x: 410, y: 200 })
  const [first] = paths()
  stage.elements[0].ctrlElement.removeMask()
  masks.updatePos({ x: 300, y: 200 })
  expect(paths()[0]).toBe(first)

  masks.resetPos({ x: 300, y: 200 })
  masks.updatePos({ x: 300, y: 550 })
  expect(paths()[2]).toMatch(/ M81 121\.5 .* M81 221\.5 /)
})
