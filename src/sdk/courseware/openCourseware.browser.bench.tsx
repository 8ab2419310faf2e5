import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { makePackage } from '../../../standins/courseware/makePackage'
import { fadeIn, shapeElement, textElement } from '../../../standins/courseware/slideElements'
import { report } from '../../../tools/benchmark'
import { registerCoreComponents } from '../startup/registerCoreComponents'
import { containerHOC as ElementContainer } from '../kernel/container/containerHOC'
import { IComponentService } from '../kernel/ids/IComponentService'
import { ICoursewareService } from '../kernel/ids/ICoursewareService'
import { IInitDataProvider } from '../kernel/ids/IInitDataProvider'
import { IStageService } from '../kernel/ids/IStageService'
import { missingServices } from '../testing/missingServices'
import { sampleElements } from '../testing/sampleElements'
import { describeFiles, testStorage } from '../testing/testStorage'
import { toJsonx } from '../package/xml/toJsonx'

const SLIDES = 60
const ELEMENTS = 60

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))

/** The longest task of the page until `work` is done; the browser tells of those from 50 ms on. */
async function longestBlock<Result>(work: Promise<Result>): Promise<[Result, number]> {
  const durations = [0]
  const observer = new PerformanceObserver((list) =>
    durations.push(...list.getEntries().map(({ duration }) => duration)),
  )
  observer.observe({ type: 'longtask' })
  const result = await work
  await nextFrame()
  observer.disconnect()
  return [result, Math.max(...durations)]
}

test('a large courseware from its files to the first slide', async (context) => {
  const place = (index: number) => ({ id: `e${index}`, x: index, y: 2, width: 30, height: 40 })
  const Elements = Array.from({ length: ELEMENTS }, (_, index) =>
    index % 2
      ? textElement('第一段\n第二段', place(index))
      : shapeElement('Rectangle', 'M0 0L1 1', { ...place(index), animations: [fadeIn(`a${index}`, index)] }),
  )
  const data = describeFiles(makePackage({ slides: Array.from({ length: SLIDES }, () => ({ Elements })) }), '')
  const megabytes = data.files.reduce((sum, { size }) => sum + size, 0) / 1e6

  let start = performance.now()
  for (const { url } of data.files) toJsonx(await (await fetch(url!)).text())
  const floor = performance.now() - start

  const { get } = testStorage({ slides: 0, doubles: missingServices, config: { editMode: 'play' } })
  registerCoreComponents()
  for (const descriptor of sampleElements) get(IComponentService).setComponent(descriptor.type, descriptor)
  const container = document.body.appendChild(document.createElement('div'))
  const root = createRoot(container)

  start = performance.now()
  const [result, block] = await longestBlock(get(ICoursewareService).open({ type: 'local', data }))
  expect(result).toEqual({ isSuccess: true })
  get(IInitDataProvider).build()
  get(IStageService).resizeImmediately({ width: 1280, height: 720 })
  root.render(<ElementContainer id="stage" type="Stage" />)
  while (!container.querySelector('#slideContainer')?.textContent) await nextFrame()
  const figure = performance.now() - start
  root.unmount()
  container.remove()

  const name = `${SLIDES} slides, ${megabytes.toFixed(1)} MB`
  report(context, { name: `${name}: first slide`, figure, floor, unit: 'ms' })
  report(context, { name: `${name}: longest block while opening`, figure: block, floor: 50, unit: 'ms' })
  expect(figure).toBeLessThan(2 * floor)
})
