/*
 * Checks the registry services together on a test kernel: how models come from init data, what a
 * failing constructor does, how long data is waited for and how stored ids are found. Each test
 * takes its own kernel, so no pool carries over.
 */
import { expect, test, vi } from 'vitest'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { ILogService } from '../../kernel/ids/ILogService'
import { IModelIdService } from '../../kernel/ids/IModelIdService'
import { IModelService } from '../../kernel/ids/IModelService'
import { testKernel } from '../../testing/testKernel'

test('a model is made from its init data, of the default type when nobody knows its own', () => {
  const { get } = testKernel()
  const models = get(IModelService)
  // Neither a type nor a record exists yet, so there is nothing to make a model from.
  expect(() => models.getModelSync('m')).toThrow('model m not found, 且type参数未传入, 无法创建')
  get(IInitDataService).set('m', { _type: 'Table', id: 'stored', slideId: 's', x: 7 })
  expect(models.getModelSync('m')?.data.get('x')).toBe(7)
  expect(models.getModelIdBySaveInfoId('stored', 's')).toBe('m')
  models.clear()
  expect(models.isModelExist('m')).toBe(false)
  // Clearing the models also forgets the stored ids, though the init data stays.
  expect(() => models.getModelIdBySaveInfoId('stored', 's')).toThrow('get model id fail, save info id: stored')
})

test('an element that can not be made is reported and leaves the others alone', () => {
  const { get } = testKernel()
  const error = vi.spyOn(get(ILogService), 'error').mockImplementation(() => {})
  class Broken {
    constructor() {
      throw new Error('no canvas')
    }
  }
  get(IComponentService).setComponent('Broken', { type: 'Broken', model: Broken as never })
  // The constructor's error does not get through; the caller sees a missing model.
  expect(get(IModelService).getModelSync('b', 'Broken', { _type: 'Broken' })).toBeUndefined()
  expect(error.mock.calls[0][1]).toEqual(new Error('no canvas'))
})

test('init data can be waited for, but not for ever', async () => {
  vi.useFakeTimers()
  try {
    const initData = testKernel().get(IInitDataService)
    const soon = initData.getAsync('soon')
    setTimeout(() => initData.set('soon', { x: 1 }), 100)
    // The handler is attached at once, so the rejection during the timer run below is not reported
    // as unhandled.
    const never = initData.getAsync('never').catch((reason: unknown) => reason)
    // At 100 ms `soon` is set and its timeout cancelled; at 500 ms `never` runs out.
    await vi.advanceTimersByTimeAsync(500)
    expect(await soon).toEqual({ x: 1 })
    expect(await never).toBe('[initDataService] timeout, get async fail')
  } finally {
    vi.useRealTimers()
  }
})

test('stored ids are looked up within their slide', () => {
  const ids = testKernel().get(IModelIdService)
  ids.set({ dataId: 'a', slideId: 's' }, 'm1')
  // Both parts are empty, so no key results and nothing is stored.
  ids.set({}, 'nobody')
  expect(ids.get({ dataId: 'a', slideId: 's' })).toBe('m1')
  expect(ids.get({ dataId: 'a' })).toBeUndefined()
  expect(ids.get({ slideId: 's' })).toBeUndefined()
})
