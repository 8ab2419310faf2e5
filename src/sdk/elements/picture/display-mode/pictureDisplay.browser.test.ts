/*
 * Plays the picture display in a real browser through its visible tools and the events a host
 * receives. Each test gets a fresh player, starts in the grid and finds tools by their Chinese
 * labels. Much of the work behind a click is asynchronous, so the helpers poll the page or pause
 * before the next step. Together the tests cover the way from grid to picture and back, many
 * pictures at once, and undo.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IModelService } from '../../../kernel/ids/IModelService'
import { sketchpadId } from '../../../kernel/ids/ISketchpadService'
import { pointer } from '../../../testing/pointer'
import { testPlayer } from '../../../testing/testPlayer'
import { blankBoard } from '../../../play/opening/blankBoard'
import { samplePictures } from '../../../workbench/samplePictures'

let player: ReturnType<typeof testPlayer>
beforeEach(() => {
  player = testPlayer()
})
afterEach(() => player.close())

async function showPictures(playMode: string, count: number) {
  // Calls samplePictures once for each started five: 16 pictures take four calls, and the slice
  // below cuts off the surplus.
  const pictures = Array.from({ length: Math.ceil(count / 5) }, samplePictures).flat()
  const play = await player.start('', {
    dataProvider: { type: 'model', data: blankBoard },
    options: { userInterface: { kernel: { stage: { playMode } } } },
  })
  await play.stage.initEditPicture(pictures.slice(0, count))
  // The listener must be added before the action, as it records only what is emitted from then on.
  const heard = (name: string) => {
    const listener = vi.fn()
    play.on(name, listener)
    return listener
  }
  return { play, heard }
}

const cells = () => [...player.container.querySelectorAll('.orvu-picture-cell-content')]
const titles = () =>
  [...player.container.querySelectorAll('#stageToolLayer [aria-label]')].map((tool) => tool.getAttribute('aria-label'))
const openCell = async (index: number) => {
  // A cell can exist before its slide markup does, so the click waits for the content. Afterwards
  // the zoom tool, which the grid doesn't have, shows that the picture is open.
  await expect.poll(() => cells()[index]?.querySelector('.orvu-picture-cell-slide > div')).toBeTruthy()
  const { x, y, width, height } = cells()[index].getBoundingClientRect()
  await pointer.click({ x: x + width / 2, y: y + height / 2 })
  await expect.poll(titles).toContain('放大')
}
const pressAndWait = async (title: string) => {
  player.press(title)
  // Turning and zooming start work that the tool doesn't wait for, so there is no promise here to
  // await.
  await new Promise((resolve) => setTimeout(resolve, 20))
}

test('a picture is opened from the grid, turned, enlarged up to five times and put back with its ink', async () => {
  const { play, heard } = await showPictures('gridPicture', 3)
  const events = ['slide.goto', 'slide.transform', 'insertVx', 'image.return', 'exitDisplay'].map(heard)
  const [opened, transformed, inserted, returned, closed] = events
  await openCell(2)
  expect(titles().slice(0, 10)).toEqual([
    '返回',
    '最小化',
    '插入Vx',
    '选择',
    '画笔',
    '撤销',
    '清除',
    '旋转',
    '放大',
    '缩小',
  ])
  const slideId = play.stage.getSlideSaveInfoIdById(play.stage.getSlideIds()[2])
  expect(opened).toHaveBeenCalledExactlyOnceWith({ slideIndex: 2, slideId })

  for (const title of ['旋转', '放大', '放大', '放大', '放大', '放大', '缩小']) await pressAndWait(title)
  const transforms = transformed.mock.calls.map(([{ rotation, transform }]) => [rotation, transform[0]])
  // Seven presses give six events: the turn reports level 1, four enlargements lead to 5, the
  // fifth changes nothing and sends nothing, and the last press goes back to 4.
  expect(transforms).toEqual([1, 2, 3, 4, 5, 4].map((level) => [-90, level]))

  player.press('返回')
  // The ink is stored before the grid opens, so its image in the cell shows that the return is
  // complete.
  await expect.poll(() => cells()[2]?.querySelector('.orvu-picture-cell-slide > img')).toBeTruthy()
  expect(returned).toHaveBeenCalledOnce()
  expect(titles()).toEqual(['关闭', '最小化', '插入Vx'])
  player.press('插入Vx')
  // 640 and 360 are the middle of the 1280 × 720 courseware slide. Only the third picture was
  // turned, so it alone carries -90.
  expect(inserted.mock.lastCall![0]).toMatchObject([{ rotation: 0 }, { x: 640 + 185 }, { rotation: -90, y: 360 }])
  player.press('关闭')
  expect(closed).toHaveBeenCalledOnce()
})

test('all of many pictures are on the page at once', async () => {
  await showPictures('gridPicture', 16)
  await expect.poll(cells).toHaveLength(16)
  expect(cells()[15].getBoundingClientRect().bottom).toBeLessThanOrEqual(window.innerHeight)
})

test('undo takes back strokes on the picture that is shown only', async () => {
  const { play } = await showPictures('gridPicture', 2)
  const strokes = () =>
    play.stage.getSlideIds().map((slideId) => {
      // A slide without an ink model gives undefined, not 0, so the poll for [1, 1] passes only
      // once both strokes are stored.
      const ink = orvuDepsContainer.get(IModelService).getModelSync(sketchpadId(slideId))
      return ink?.data.getIn('allLines').length
    })
  const write = () =>
    pointer.dragAlong([
      { x: 600, y: 300 },
      { x: 650, y: 350 },
      { x: 700, y: 300 },
    ])
  await openCell(0)
  await pressAndWait('画笔')
  await write()
  await pressAndWait('下一页')
  await write()
  await expect.poll(strokes).toEqual([1, 1])
  await pressAndWait('上一页')
  await pressAndWait('撤销')
  // The first picture has a single stroke. With one history for all slides, this second undo would
  // go on to the stroke of the other picture.
  await pressAndWait('撤销')
  expect(strokes()).toEqual([0, 1])
})
