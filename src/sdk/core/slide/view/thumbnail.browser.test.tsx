import { useContext, useEffect, useState } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { ContainerLoadedContext } from '../../../kernel/container/containerContexts'
import { containerHOC as ElementContainer } from '../../../kernel/container/containerHOC'
import { IComponentService } from '../../../kernel/ids/IComponentService'
import type { ElementModel } from '../../../model/ElementModel'
import { samplePicture } from '../../../testing/sampleElements'
import { testStage } from '../../../testing/testStage'

let stage: ReturnType<typeof testStage>
let root: Root
afterEach(() => {
  root.unmount()
  stage.close()
})

function drawThumbnail(id = 'slide-1') {
  const node = document.body.appendChild(document.createElement('div'))
  /** Returns what is drawn by then. */
  const onLoaded = vi.fn((_id: string) => node.textContent)
  root = createRoot(node)
  root.render(<ElementContainer id={id} isPure onLoaded={onLoaded} />)
  return { onLoaded, node }
}

const text = (content: string) => ({ _type: 'Text', richText: { text: content } })

test('a thumbnail shows the members of groups, leaves unknown elements out, and is loaded after all of them', async () => {
  stage = testStage({ slides: 1 })
  const { kernel } = stage
  const members = [kernel.addElement(text('in a group'), 'slide-1'), kernel.addElement(text(', twice'), 'slide-1')]
  const ids = members.map(({ id }) => id)
  kernel.addElement({ _type: 'Group', elements: ids })
  kernel.addElement({ _type: 'Foo' })
  stage.slide('slide-1').ctrlSlide.deleteElements(ids)

  const { onLoaded } = drawThumbnail()
  await expect.poll(() => onLoaded.mock.calls).toEqual([['slide-1']])
  expect(onLoaded).toHaveReturnedWith('in a group, twice')
})

test('an empty slide is loaded by itself', async () => {
  stage = testStage({ slides: 1 })
  const { onLoaded } = drawThumbnail()
  await expect.poll(() => onLoaded.mock.calls).toEqual([['slide-1']])
})

test('a group is loaded once its last member is', async () => {
  stage = testStage({ slides: 1 })
  const { kernel } = stage
  const finish: (() => void)[] = []
  const SlowPicture = ({ model }: { model: ElementModel }) => {
    const { getLoaded } = useContext(ContainerLoadedContext)
    const [reportLoaded] = useState(getLoaded)
    useEffect(() => void finish.push(() => reportLoaded(model.id)), [model, reportLoaded])
    return null
  }
  kernel.get(IComponentService).setComponent('Picture', { ...samplePicture, renderer: SlowPicture })
  const members = [{ _type: 'Picture' }, { _type: 'Picture' }, text('quick')].map((fields) => kernel.addElement(fields))
  const group = kernel.addElement({ _type: 'Group', elements: members.map(({ id }) => id) })

  const { onLoaded, node } = drawThumbnail(group.id)
  await expect.poll(() => node.textContent).toBe('quick')
  finish[1]()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(onLoaded).not.toHaveBeenCalled()
  finish[0]()
  expect(onLoaded.mock.calls).toEqual([[group.id]])
})
