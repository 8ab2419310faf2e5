import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IThumbnailsService } from '../../kernel/ids/IThumbnailsService'
import { registerCoreComponents } from '../../startup/registerCoreComponents'
import { missingServices } from '../../testing/missingServices'
import { sampleElements } from '../../testing/sampleElements'
import { testKernel } from '../../testing/testKernel'

const SLIDES = 100
const ELEMENTS = 40

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]

test('turning pages while thumbnails are made', async (context) => {
  const kernel = testKernel({ slides: SLIDES, doubles: missingServices })
  registerCoreComponents()
  for (const descriptor of sampleElements) kernel.get(IComponentService).setComponent(descriptor.type, descriptor)
  for (const slideId of kernel.slideIds)
    for (let index = 0; index < ELEMENTS; index++) kernel.addElement({ x: index * 20 }, slideId)

  const stage = kernel.get(IStageService)
  const container = document.body.appendChild(document.createElement('div'))
  const root = createRoot(container)
  root.render(<ElementContainer id="stage" type="Stage" />)
  stage.resizeImmediately({ width: 1000, height: 600 })

  const turn = async (index: number) => {
    const start = performance.now()
    stage.jumpSlide(index)
    const isShown = () => container.querySelectorAll('[data-orvu-cursor="move"]').length === ELEMENTS
    do await nextFrame()
    while (!isShown())
    return performance.now() - start
  }
  const turnPages = async () => {
    const times: number[] = []
    for (let index = 1; index <= 15; index++) times.push(await turn(index))
    return median(times)
  }
  await turnPages()
  const alone = await turnPages()

  const thumbnails = kernel.get(IThumbnailsService)
  const start = performance.now()
  const all = thumbnails.initThumbnails({ slideIds: kernel.slideIds, firstPageSize: 18 })
  const beside = await turnPages()
  await all
  const total = performance.now() - start
  root.unmount()
  container.remove()

  report(context, { name: 'page turn while thumbnails are made', figure: beside, floor: alone, unit: 'ms' })
  report(context, { name: `${SLIDES} thumbnails in idle time`, figure: total, floor: SLIDES * 5, unit: 'ms' })
  expect(beside).toBeLessThan(alone + 10)
})
