import { expect, test } from 'vitest'
import { medianMs, report } from '../../../tools/benchmark'
import { StageModel } from '../core/stage/StageModel'
import { Disposable } from '../kernel/base/Disposable'
import { Emitter } from '../kernel/base/Emitter'
import { orvuDepsContainer, resetContainer } from '../kernel/di/container'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IInitDataProvider } from '../kernel/ids/IInitDataProvider'
import { IInitDataService } from '../kernel/ids/IInitDataService'
import { IStageService } from '../kernel/ids/IStageService'
import { IStorageService } from '../kernel/ids/IStorageService'
import { boundServiceIds, missingServices } from '../testing/missingServices'
import { testKernel, type ServiceDouble } from '../testing/testKernel'
import { bindKernelServices } from './bindKernelServices'

test('start of the kernel', async (context) => {
  const stage = { type: 'Stage', model: StageModel }
  const figure = await medianMs(50, () => {
    resetContainer()
    bindKernelServices({ container: undefined as never, dataProvider: { type: 'fetch' } })
    for (const [id, double] of missingServices) orvuDepsContainer.bind<unknown>(id).toConstantValue(double)
    orvuDepsContainer.get(IComponentService).setComponent('Stage', stage)
    orvuDepsContainer.get(IInitDataService).set('stage', { currSlideIndex: 0 })
    for (const id of boundServiceIds) orvuDepsContainer.get(id)
  })
  const floor = await medianMs(50, () => boundServiceIds.map(() => ({})))
  report(context, { name: `bind and resolve ${boundServiceIds.length} services`, figure, floor, unit: 'ms' })
})

test('one value to many listeners', async (context) => {
  const listeners = Array.from({ length: 1000 }, () => (_value: number) => {})
  const emitter = new Emitter<number>()
  for (const listener of listeners) emitter.event(listener)
  const figure = await medianMs(300, () => {
    for (let value = 0; value < 50; value++) emitter.fire(value)
  })
  const floor = await medianMs(300, () => {
    for (let value = 0; value < 50; value++) for (const listener of listeners) listener(value)
  })
  report(context, { name: 'Emitter.fire, 1000 listeners, 50 values', figure, floor, unit: 'ms' })
  expect(figure).toBeLessThan(8 * floor)
})

test('init data of a large courseware', async (context) => {
  const slides = Array.from({ length: 100 }, (_, index) => ({
    _type: 'Slide',
    id: `s${index}`,
    elements: Array.from({ length: 50 }, (__, element) => ({ _type: 'Shape', id: `e${element}`, x: 1, style: {} })),
  }))
  const currentStorageModel = { board: { _type: 'Board', slides: slides.map(({ id }) => id) }, slides }
  const doubles: ServiceDouble[] = [
    [IStorageService, { currentStorageModel, onSlideParsed: () => Disposable.None }],
    [IStageService, { reset() {} }],
  ]
  const provider = testKernel({ doubles }).get(IInitDataProvider)
  const figure = await medianMs(20, () => provider.build())
  const floor = await medianMs(20, () => slides.map(({ elements }) => elements.map((element) => ({ ...element }))))
  report(context, { name: 'InitDataProvider.build, 100 slides with 50 elements', figure, floor, unit: 'ms' })
})
