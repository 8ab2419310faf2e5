import { expect, test, vi } from 'vitest'
import { Default } from '../core/registry/DefaultElement'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ComponentDescriptor } from '../kernel/ids/ComponentDescriptor'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { testKernel } from '../testing/testKernel'
import { ComponentExtApi } from './ComponentExtApi'
import type { ElementModel } from './ElementModel'

function apiOf(type: string, creator?: ComponentDescriptor['creator']) {
  const selected: ElementModel[] = []
  const added: SaveRecord[] = []
  const kernel = testKernel({
    components: [{ ...Default, type, creator }],
    doubles: [
      [ISelectionService, { getSelectedElements: () => selected }],
      [ISlideService, { addElements: (records: SaveRecord[]) => added.push(...records) && ['new'] }],
    ],
  })
  return { kernel, selected, added, api: new ComponentExtApi(type) }
}

test('the API of a type reads and changes the selected elements of that type only', () => {
  const { kernel, selected, api } = apiOf('Text')
  selected.push(kernel.addElement({ _type: 'Text', x: 1 }), kernel.addElement({ _type: 'Shape', x: 2 }))
  api.setEditableProperty({ x: 9 })
  expect(api.getEditableProperty()).toMatchObject([{ x: 9 }])
  expect(selected[1].data.get('x')).toBe(2)
})

test('a new element is made by the creator of its type; a failure goes to the caller, not into the void', async () => {
  const { added, api } = apiOf('Text', ({ text }) => ({ _type: 'Text', text }))
  expect(await api.create({ text: 'hello' })).toEqual(['new'])
  expect(added).toEqual([{ _type: 'Text', text: 'hello' }])

  const failure = new Error('no picture')
  const failing = apiOf('Picture', () => Promise.reject(failure))
  const errorCallback = vi.fn()
  expect(await failing.api.create({ errorCallback })).toEqual([])
  expect(errorCallback).toHaveBeenCalledWith(failure)
})
