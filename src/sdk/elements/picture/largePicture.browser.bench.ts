import { test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { pointerStage } from '../../testing/pointerStage'
import { PictureComponent } from './PictureComponent'
import { PictureElementBehavior } from './PictureElementBehavior'

/** 20 megapixels, as phones take them. */
async function photo() {
  const canvas = new OffscreenCanvas(5472, 3648)
  const context = canvas.getContext('2d')!
  for (let index = 0; index < 4000; index++) {
    context.fillStyle = `hsl(${index % 360} 60% 50%)`
    context.fillRect((index * 761) % 5400, (index * 389) % 3600, 300, 200)
  }
  return new File([await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.95 })], 'photo.jpg')
}

/** The longest time between two frames of the page, from the start of the work until its result is drawn. */
async function longestFrameMs(work: () => Promise<unknown>) {
  let longest = 0
  let last = performance.now()
  let handle = requestAnimationFrame(function watch() {
    const now = performance.now()
    longest = Math.max(longest, now - last)
    last = now
    handle = requestAnimationFrame(watch)
  })
  await work()
  await new Promise((resolve) => setTimeout(resolve, 1000))
  cancelAnimationFrame(handle)
  return longest
}

test('the page goes on while a photo of 20 megapixels is worked on', async (context) => {
  const { get, close } = await pointerStage('edit', [{ x: 900, y: 500 }])
  get(IComponentService).setComponent('Picture', PictureComponent)
  const insert = (file: File) => get(ISlideService).insertPicture(file)
  const file = await photo()
  const small = await createImageBitmap(file, { resizeWidth: 60 })
  const canvas = new OffscreenCanvas(small.width, small.height)
  canvas.getContext('2d')!.drawImage(small, 0, 0)

  // The stage's own work with a new element doesn't depend on the photo.
  const floor = await longestFrameMs(async () => insert(new File([await canvas.convertToBlob()], 'small.png')))
  const inserting = await longestFrameMs(() => insert(file))
  const [picture] = get(ISelectionService).getSelectedElements()
  const mirroring = await longestFrameMs(() => PictureElementBehavior.mirror(picture))
  close()
  report(context, { name: 'longest frame, insert 20 MP', figure: inserting, floor, unit: 'ms' })
  report(context, { name: 'longest frame, mirror 20 MP', figure: mirroring, floor, unit: 'ms' })
})
