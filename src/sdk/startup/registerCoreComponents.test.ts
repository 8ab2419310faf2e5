import { expect, test } from 'vitest'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IInitDataService } from '../kernel/ids/IInitDataService'
import { IModelService } from '../kernel/ids/IModelService'
import { testKernel } from '../testing/testKernel'
import { registerCoreComponents } from './registerCoreComponents'

function kernelWithAllComponents() {
  const kernel = testKernel()
  registerCoreComponents()
  return kernel
}

test('all types are registered, and an unknown one stands in for itself', () => {
  const kernel = kernelWithAllComponents()
  const names = kernel.get(IComponentService).getAllComponentName()
  expect(names).toEqual(expect.arrayContaining(['stage', 'slide', 'Group', 'HanziCard', 'ClassicalWorkElement']))
  expect(names).not.toContain('Slide')

  kernel.get(IModelService).createModelByData('foo', { _type: 'Foo', x: 12, color: 'red' })
  expect(kernel.get(IModelService).getModelSync('foo')!.data.toSaveInfo()).toMatchObject({ _type: 'Foo', x: 12 })
})

test('elements of all slides are made when they are needed and stored with the board', () => {
  const kernel = kernelWithAllComponents()
  const models = kernel.get(IModelService)
  const elements = [
    { _type: 'Shape', id: 'a', x: 3 },
    { _type: 'Matting', id: 'b' },
  ]
  models.createModelByData('extension', { _type: 'StageElementsExtension', elements })
  const { data } = models.getModelSync('extension')!
  const [shapeId] = data.get('elements')
  expect(models.isModelExist(shapeId)).toBe(false)
  expect(kernel.get(IInitDataService).get(shapeId)).toEqual(elements[0])

  const stored = data.toSaveInfo()
  expect(stored.elements).toMatchObject([{ _type: 'Shape', id: 'a', x: 3 }])
  expect(data.get('elements')).toHaveLength(2)
})

test('a group that shows on every slide has models for its members, and is stored with them', () => {
  const models = kernelWithAllComponents().get(IModelService)
  const inner = { _type: 'Group', id: 'inner', elements: [{ _type: 'Shape', id: 'b', x: 5 }] }
  const group = { _type: 'Group', id: 'outer', elements: [{ _type: 'Shape', id: 'a', x: 3 }, inner] }
  models.createModelByData('extension', { _type: 'StageElementsExtension', elements: [group] })
  const { data } = models.getModelSync('extension')!
  const [memberId] = models.getModelSync(data.get('elements')[0])!.data.get('elements')
  models.getModelSync(memberId)!.data.set('x', 4)
  expect(data.toSaveInfo().elements).toMatchObject([{ ...group, elements: [{ id: 'a', x: 4 }, inner] }])
})
