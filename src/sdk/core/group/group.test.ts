/*
 * Checks how groups are copied, pasted and edited through their members, using a test kernel
 * without any drawing. Copying takes two steps that have to run in this order: IntegrateCopyData
 * replaces member ids with records, and transformCopyData turns the records into new ids again.
 */
import { expect, test, vi } from 'vitest'
import { IElementService } from '../../kernel/ids/IElementService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IModelService } from '../../kernel/ids/IModelService'
import { testKernel } from '../../testing/testKernel'
import { GroupComponent } from './GroupComponent'
import type { GroupModel } from './GroupModel'

function groupKernel() {
  // The double refers to the kernel that is still being built. That works because it looks it up
  // when it is called, not when it is defined.
  const kernel = testKernel({
    components: [GroupComponent],
    doubles: [
      [
        IElementService,
        { getElementsByIds: (ids: string[]) => ids.map((id) => kernel.get(IModelService).getModelSync(id)) },
      ],
    ],
  })
  return kernel
}

test('a copied group of groups becomes new elements on all levels', async () => {
  const kernel = groupKernel()
  const models = kernel.get(IModelService)
  const leaf = kernel.addElement({ x: 7 })
  // No model and no data exist for 'gone', so the copy leaves it out and holds just the leaf.
  const inner = kernel.addElement({ _type: 'Group', elements: [leaf.id, 'gone'] })
  const outer = kernel.addElement({ _type: 'Group', elements: [inner.id] })

  const copy = outer.data.getCopyData()
  // Changes the copy in place and returns nothing.
  GroupComponent.dataOperator!.IntegrateCopyData!(copy)
  expect(copy).toMatchObject({ elements: [{ _type: 'Group', elements: [{ x: 7 }] }] })

  const pasted = await GroupComponent.dataOperator!.transformCopyData!(copy)
  // Building the group's model takes its members along to slide-2, and the inner group does the
  // same for the leaf.
  models.createModelByData('pasted', { ...pasted, slideId: 'slide-2' })
  const [newInner] = pasted.elements.map((id: string) => models.getModelSync(id)!)
  const [newLeaf] = newInner.data.get('elements').map((id: string) => models.getModelSync(id)!)
  expect(newLeaf.data.get('x')).toBe(7)
  expect([inner.id, leaf.id]).not.toContain(newInner.id)
  // The id within the data is separate from the model's id, and a pasted element needs new ones of
  // both.
  expect([newInner.data.get('id'), newLeaf.data.get('id')]).not.toContain(leaf.data.get('id'))
  expect(newLeaf.ctrlElement.getSlideId()).toBe('slide-2')
})

test('a group on a slide that was never shown is copied with its members', () => {
  const kernel = groupKernel()
  // Puts data in the pool without making a model, as for a slide that wasn't shown.
  kernel.get(IInitDataService).set('member', { _type: 'Shape', id: 'stored', x: 7, slideId: 'slide-1' })
  const copy = kernel.addElement({ _type: 'Group', elements: ['member'] }).data.getCopyData()
  GroupComponent.dataOperator!.IntegrateCopyData!(copy)
  expect(copy.elements).toMatchObject([{ _type: 'Shape', x: 7 }])
})

test('the members of a copied group come whole, whatever is chosen in them', () => {
  const kernel = groupKernel()
  const { id, data } = kernel.addElement()
  // Different row counts tell which of the two methods supplied the member.
  vi.spyOn(data, 'getCloneData').mockReturnValue({ rows: 3 })
  vi.spyOn(data, 'getCopyData').mockReturnValue({ rows: 1 })
  const copy = kernel.addElement({ _type: 'Group', elements: [id] }).data.getCopyData()
  GroupComponent.dataOperator!.IntegrateCopyData!(copy)
  expect(copy.elements).toEqual([{ rows: 3 }])
})

test('a group can rotate and lock its ratio as all its members can', () => {
  const kernel = groupKernel()
  const members = [kernel.addElement(), kernel.addElement()]
  const group = kernel.addElement({ _type: 'Group', elements: members.map(({ id }) => id) }) as unknown as GroupModel
  members[0].data.set('ctrlRatioLocked', true)
  // One member is locked and the other isn't, so the group has no common value. Both have false
  // for rotation, so that is kept.
  expect(group.ctrlElement.getEditableProperty()).toMatchObject({ ctrlRatioLocked: undefined, ctrlRotate: false })

  // Without members there is nothing to compare, and the property is absent instead of false.
  const empty = kernel.addElement({ _type: 'Group', elements: [] })
  expect(empty.ctrlElement.getEditableProperty()).not.toHaveProperty('ctrlRotate')
})
